/*
 * Checks how the XML of another system becomes a document, and which texts are refused as a whole.
 * Refusal gives null, while absent details inside a valid description give empty values.
 */
import { expect, it } from 'vitest';
import { readExternalDocument } from './external-document';

it('reads values, texts, tables and the link of a description', () => {
  const document = readExternalDocument(`<?xml version="1.0"?>
    <wf><body>
      <type>Hours &amp; travel</type>
      <label><text>Team</text><value>A</value></label>
      <textfield><text>Remarks</text><value>Two
lines</value></textfield>
      <Grid><Header>Hours</Header><Columns><Column>Who</Column><Column>Booked</Column></Columns>
        <items><item><value>Ada</value><value>8</value></item><item><value>Bo</value><value/></item></items></Grid>
      <url/>
    </body></wf>`);
  // The empty `<value/>` must stay as an empty cell, or later cells would move to the wrong
  // column.
  expect(document).toEqual({
    type: 'Hours & travel',
    labels: [{ text: 'Team', value: 'A' }],
    textfields: [{ text: 'Remarks', value: 'Two\nlines' }],
    grids: [
      {
        header: 'Hours',
        columns: ['Who', 'Booked'],
        rows: [
          ['Ada', '8'],
          ['Bo', ''],
        ],
      },
    ],
    url: '',
  });
});

// The torn text and the one with another root both contain a complete title, so finding one isn't
// enough.
it.each([
  ['an empty text', ''],
  ['no XML', 'hello'],
  ['a torn one', '<wf><body><type>Damaged</type>'],
  ['another root', '<x><body><type>T</type><url/></body></x>'],
  ['no title', '<wf><body><url>https://example.com</url></body></wf>'],
])('gives nothing for %s', (_, xml) => expect(readExternalDocument(xml)).toBeNull());

it('tells a description without a link from one with an empty link', () =>
  expect(readExternalDocument('<wf><body><type>T</type></body></wf>')?.url).toBeNull());
