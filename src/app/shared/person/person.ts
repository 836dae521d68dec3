/** Somebody whom a record names, and how to reach him. */
export interface Contact {
  name: string;
  description?: string | null;
  /** Address of the picture. */
  picture: string;
  phones?: readonly (string | null | undefined)[];
  email?: string | null;
}
