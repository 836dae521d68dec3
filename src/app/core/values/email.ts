const word = /[^<>()[\]\\.,;:\s@"]+/.source;
const mailbox = `${word}(\\.${word})*|".+"`;
const domain = /\[\d{1,3}(\.\d{1,3}){3}\]|([a-zA-Z\d-]+\.)+[a-zA-Z]{2,}/.source;
const address = new RegExp(`^(${mailbox})@(${domain})$`);

/** Whether the text is exactly one e-mail address, without surrounding blanks. */
export const isEmail = (text: string): boolean => address.test(text);
