/** All that an area file needs, in one import. */
export { ADDRESS, routePath } from '../src/app/core/addresses';
export { activity } from './activities';
export { contact } from './contacts';
export { cents, sum, sumOf } from './engine/amounts';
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
export { guidOf, idOf, type Make, makeHelpers } from './engine/make';
export { anyOf, asked, from, ignored, inRecord, oneOf, reference, until } from './engine/parameters';
export { phrase, spoken, t, type Texts, yesOrNo } from './engine/texts';
export { clock, DAY, dayFirst, daysAfter, daysFrom, hoursAfter, timeText, weekday } from './engine/times';
export { byEmployee, employeeFilters } from './employee-filters';
export * from './firm';
export { folders } from './folders';
