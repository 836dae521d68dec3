import { Contact } from '@shared/person/person';
import { Pictures } from '@shared/person/pictures';
import { TimelineEntry } from '@shared/timeline/timeline.component';
import { ContractPartners, history, Partner, Ticket, textIcon, TicketPerson } from '../ticket';

/** The people of a ticket as cards show them. */

export const toContact = (
  { Name, Description, Picture_ID, CellPhone, Phone, Email }: TicketPerson,
  pictures: Pictures,
): Contact => ({
  name: Name,
  description: Description,
  picture: pictures.of(Picture_ID),
  phones: [CellPhone, Phone],
  email: Email,
});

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
    person: User_Information && toContact(User_Information, pictures),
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

export const partnersOf = (partners: ContractPartners): Partner[] =>
  [partners.Process_Quality_Manager, partners.Business_Unit, partners.Delivery_Manager].filter(
    (each) => !!each?.Short_Name,
  ) as Partner[];
