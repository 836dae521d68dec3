/** All that an area file needs, in one import. */
export { ADDRESS, routePath } from '../src/app/core/addresses';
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
  type Write,
} from './engine/entity';
export { breaksRule, missingFields, notFound, noRight, Refusal } from './engine/refusals';
export { guidOf, idOf, type Make } from './engine/make';
export { anyOf, from, ignored, inRecord, oneOf, reference, until } from './engine/parameters';
export { phrase, spoken, t, type Texts } from './engine/texts';
export { byEmployee, employeeFilters } from './employee-filters';
export * from './firm';
export { folders } from './folders';
