/** A person in a record, with contact data. */
export interface Contact {
  name: string;
  description?: string | null;
  /** Address of the person's picture. */
  picture: string;
  phones?: readonly (string | null | undefined)[];
  email?: string | null;
}
