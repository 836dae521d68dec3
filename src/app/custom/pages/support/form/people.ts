import { Contact } from '@shared/person/person';
import { Pictures } from '@shared/person/pictures';
import { toContact } from '@shared/person/to-contact';
import { TimelineEntry } from '@shared/timeline/timeline.component';
import { history, Partner, Ticket, textIcon } from '../ticket';

/** The people of a ticket as cards show them. */

export const partnerContact = (
  { Short_Name, Full_Name, Image_ID, Phone, Phone2, Email }: Partner,
  pictures: Pictures,
): Contact => ({
  name: Short_Name ?? '',
  description: Full_Name,
  picture: pictures.of(Image_ID),
  phones: [Phone2, Phone],
  email: Email,
});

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

export const pictureIds = ({ Created_By, Processor_Detail, Texts }: Ticket): (number | null | undefined)[] =>
  [Created_By, Processor_Detail, ...(Texts ?? []).map(({ User_Information }) => User_Information)].map(
    (person) => person?.Picture_ID,
  );
