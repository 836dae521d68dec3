/*
 * Turns the texts of a ticket into entries for the timeline and gathers the ids of the pictures to
 * load for the people involved. Both work on the ticket alone and change nothing.
 */
import { Pictures } from '@shared/person/pictures';
import { toContact } from '@shared/person/to-contact';
import { TimelineEntry } from '@shared/timeline/timeline.component';
import { history, Ticket, textIcon } from '../ticket';

/** The texts of a ticket as its history shows them. */
export const toTimeline = (ticket: Ticket, pictures: Pictures): TimelineEntry[] =>
  history(ticket).map(({ TD_ID, Description, TDFCreated_At, TDFUser, User_Information, Text }) => ({
    at: TDFCreated_At,
    person: toContact(User_Information, pictures),
    name: TDFUser,
    text: Text,
    icon: `icon_r${textIcon(TD_ID)}`,
    image: `assets/img/icons/r_${textIcon(TD_ID)}.png`,
    kind: Description,
  }));

/**
 * Covers the author, the processor and the writer of each text. Ids can repeat, and a person who
 * is absent leaves undefined in the list. A ticket without texts yields just the first two.
 */
export const pictureIds = ({ Created_By, Processor_Detail, Texts }: Ticket): (number | null | undefined)[] =>
  [Created_By, Processor_Detail, ...(Texts ?? []).map(({ User_Information }) => User_Information)].map(
    (person) => person?.Picture_ID,
  );
