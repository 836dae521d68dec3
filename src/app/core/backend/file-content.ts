/** A file as the backend sends it: either as `File_…` or, for attachments, as `Attachment_…`. */
export interface FileRecord {
  File_Name?: string;
  File_Content?: string;
  Attachment_Name?: string;
  Attachment_Data?: string;
}

// Order matters: ".docx" must come before ".doc", which it contains.
const types: [ending: string, type: string][] = [
  ['.docx', 'application/vnd.openxmlformats-officedocument.wordprocessingml.document'],
  ['.doc', 'application/msword'],
  ['.jpg', 'image/jpeg'],
  ['.pdf', 'application/pdf'],
  ['.xml', 'application/xml'],
];

export const fileType = (name: string): string =>
  types.find(([ending]) => name.includes(ending))?.[1] ?? 'application/octet-stream';

/**
 * What may precede the content: "data:application/pdf;base64,", sometimes without the comma or in other variants. It is only
 * looked for at the beginning, because content can contain the word "base64" by chance.
 */
const HEAD = /^(.{0,200}?base64,?|data:[^,]*,)/;

// Files have millions of bytes, so the functions below use plain loops: they take a tenth of the time of `map`.

/** Decodes a file's content: base64, with or without "data:…;base64,", or hexadecimal. */
export function fileBytes(content: string, hexadecimal = false): Uint8Array<ArrayBuffer> {
  const text = hexadecimal ? content : atob(content.replace(HEAD, ''));
  const bytes = new Uint8Array(hexadecimal ? text.length >> 1 : text.length);
  for (let i = 0; i < bytes.length; i++)
    bytes[i] = hexadecimal ? Number.parseInt(text.slice(2 * i, 2 * i + 2), 16) : text.charCodeAt(i);
  return bytes;
}

const digits = new TextEncoder().encode('0123456789ABCDEF');

/** Converts base64 to hexadecimal text with capital letters, the form in which some requests send files. */
export function toHexadecimal(base64: string): string {
  const bytes = fileBytes(base64);
  const text = new Uint8Array(2 * bytes.length);
  bytes.forEach((byte, i) => {
    text[2 * i] = digits[byte >> 4];
    text[2 * i + 1] = digits[byte & 15];
  });
  return new TextDecoder().decode(text);
}
