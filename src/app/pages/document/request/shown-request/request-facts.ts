/*
 * Turns a request as the backend delivers it into what the shared components show: a list of
 * labelled facts and a timeline. These are plain functions without state, so texts, pictures and
 * date formats are handed in by the caller. The picture ids are collected separately, so that the
 * caller can start loading the pictures before the facts and the timeline ask for contacts.
 */
import { DateFormatPipe } from '@shared/format/date-format.pipe';
import { Fact } from '@shared/facts/facts.component';
import { Pictures } from '@shared/person/pictures';
import { toContact } from '@shared/person/to-contact';
import { TimelineEntry } from '@shared/timeline/timeline.component';
import { RequestDetails } from '../request-records';

/** Ids of all pictures that are needed to show a request. */
export const pictureIds = ({ CreatedBy, UpdatedBy, Updates }: RequestDetails): (number | null | undefined)[] =>
  [CreatedBy, UpdatedBy, ...(Updates ?? []).map((update) => update.CreatedBy)].map((person) => person?.Picture_ID);

/** Type, state, people and dates of a request. Values that it doesn't have are left out. */
export function toFacts(
  request: RequestDetails,
  nameOf: (priority: string | null) => string | undefined,
  pictures: Pictures,
  dates: DateFormatPipe,
): Fact[] {
  const moment = (at: string | null) => dates.transform(at, 'dayTimeSeconds');
  // The order here is the order of the result, because the filter below only removes entries.
  const facts: Fact[] = [
    { label: 'REQUEST.GROUP', text: request.Request_Group?.Value ?? '' },
    { label: 'REQUEST.TYPE', text: request.Request_Type?.Value ?? '' },
    { label: 'REQUEST.PRIORITY', text: nameOf(request.Priority) ?? '' },
    { label: 'APP.STATUS', text: request.Status },
    { label: 'REQUEST.PRIORITY_USER', text: nameOf(request.PriorityUser) ?? '' },
    { label: 'REQUEST.CREATED_BY', person: toContact(request.CreatedBy, pictures), block: 'createByDetails' },
    { label: 'REQUEST.UPDATED_BY', person: toContact(request.UpdatedBy, pictures), block: 'updateByDetails' },
    { label: 'REQUEST.CREATED_ON', text: moment(request.Created) },
    { label: 'REQUEST.UPDATED_ON', text: moment(request.Updated) },
    { label: 'REQUEST.CLOSE_DATE', text: request.CloseDate && moment(request.CloseDate) },
  ];
  // Only null and undefined drop a row; an empty text stays. An open request with a `CloseDate` of
  // null loses that row, while a missing group still gives a row with the text ''.
  return facts.filter(({ text, person }) => person || (text !== null && text !== undefined));
}

/** Escapes HTML, because the description was entered as plain text. */
const asMarkup = (text: string): string => text.replace(/&/g, '&amp;').replace(/</g, '&lt;');

/** The history of a request: its posts, followed by its original description. */
export function toTimeline(
  request: RequestDetails,
  pictures: Pictures,
  kinds: { post: string; summary: string },
): TimelineEntry[] {
  const { Created, CreatedBy, Summary, Updates } = request;
  const entry = (update: NonNullable<typeof Updates>[number]): TimelineEntry => ({
    at: update.Created,
    person: toContact(update.CreatedBy, pictures),
    text: update.Result,
    icon: 'fas fa-comments',
    kind: kinds.post,
  });
  // `icon` and `kind` must come after the spread, since they replace those of a post.
  const first = {
    ...entry({ Created, CreatedBy, Result: asMarkup(Summary ?? '') }),
    icon: 'fas fa-file-alt',
    kind: kinds.summary,
  };
  // Two posts give three entries, and a request without posts still gives one.
  return [...(Updates ?? []).map(entry), first];
}
