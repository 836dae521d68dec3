/** A file as the backend sends it; attachments name the same two members otherwise. */
export interface FileRecord {
  File_Name?: string;
  File_Content?: string;
  Attachment_Name?: string;
  Attachment_Data?: string;
}

// ".docx" stands before ".doc", which it contains.
const types: [ending: string, type: string][] = [
  ['.docx', 'application/vnd.openxmlformats-officedocument.wordprocessingml.document'],
  ['.doc', 'application/msword'],
  ['.jpg', 'image/jpeg'],
  ['.pdf', 'application/pdf'],
  ['.xml', 'application/xml'],
];

export const fileType = (name: string): string =>
  types.find(([ending]) => name.includes(ending))?.[1] ?? 'application/octet-stream';

/** The bytes of a file's text: base64, with or without a data-URL head, or hexadecimal. */
export function fileBytes(content: string, hexadecimal = false): Uint8Array<ArrayBuffer> {
  if (hexadecimal) return Uint8Array.from(content.match(/../g) ?? [], (pair) => Number.parseInt(pair, 16));
  const base64 = content.split('base64,').at(-1)!;
  return Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
}
