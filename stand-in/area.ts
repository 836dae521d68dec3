/** All that an area file needs, in one import. */
export { activity } from './activities';
export { clock, contact } from './contacts';
export {
  answer,
  type Area,
  type Call,
  type Entity,
  type MenuEntry,
  type Page,
  type Parameter,
  type Row,
} from './engine/entity';
export { breaksRule, missingFields, notFound, noRight, Refusal } from './engine/refusals';
export { guidOf, idOf, type Make } from './engine/make';
export { anyOf, ignored, oneOf, reference } from './engine/parameters';
export { phrase, t, type Texts } from './engine/texts';
export {
  businessUnits,
  contracts,
  groups,
  leaders,
  partners,
  people,
  type Person,
  personById,
  type RoleName,
  roles,
  staff,
} from './firm';
