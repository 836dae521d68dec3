/*
 * Computes a picture pixel by pixel and packs it into a PNG file without an image library; only
 * the compression comes from Node. The same id and size give the same picture.
 */
import { deflateSync } from 'node:zlib';

type Colour = [number, number, number];

const backgrounds: Colour[] = [
  [47, 93, 140],
  [122, 78, 139],
  [36, 121, 108],
  [168, 92, 50],
  [92, 107, 46],
  [150, 60, 84],
];

/** Draws a portrait of an invented person, head and shoulders on a coloured background, as a PNG in base64. */
export function portrait(id: number, size: number): string {
  const background = backgrounds[id % backgrounds.length];
  const figure = background.map((part) => Math.round(part + (255 - part) * 0.75)) as Colour;
  // Each line of a PNG starts with a byte for its filter. It stays 0, which means unfiltered,
  // hence the `+ 1` here and in the offset below.
  const pixels = Buffer.alloc(size * (size * 3 + 1));
  for (let y = 0; y < size; y++) {
    for (let x = 0; x < size; x++) {
      const [across, down] = [(x + 0.5) / size - 0.5, (y + 0.5) / size];
      const head = Math.hypot(across, down - 0.38) < 0.17;
      // The centre lies on the lower edge, so only the upper half shows. It reaches up to about
      // 0.61, below the head, which ends at 0.55.
      const shoulders = Math.hypot(across, (down - 1) * 0.85) < 0.33;
      pixels.set(head || shoulders ? figure : background, y * (size * 3 + 1) + 1 + x * 3);
    }
  }
  return png(size, pixels).toString('base64');
}

function png(size: number, pixels: Buffer): Buffer {
  const header = Buffer.alloc(13);
  header.writeUInt32BE(size, 0);
  header.writeUInt32BE(size, 4);
  // Eight bits per channel, RGB without transparency, standard compression and filters, not
  // interlaced.
  header.set([8, 2, 0, 0, 0], 8);
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  const empty = Buffer.alloc(0);
  return Buffer.concat([signature, chunk('IHDR', header), chunk('IDAT', deflateSync(pixels)), chunk('IEND', empty)]);
}

function chunk(name: string, data: Buffer): Buffer {
  const content = Buffer.concat([Buffer.from(name, 'ascii'), data]);
  const length = Buffer.alloc(4);
  length.writeUInt32BE(data.length);
  const check = Buffer.alloc(4);
  check.writeUInt32BE(checksum(content));
  return Buffer.concat([length, content, check]);
}

/**
 * Computes the CRC-32 that PNG requires. `>>> 0` makes it unsigned, as `writeUInt32BE` refuses
 * negative numbers.
 */
function checksum(data: Buffer): number {
  let sum = -1;
  for (const byte of data) {
    sum ^= byte;
    for (let bit = 0; bit < 8; bit++) sum = (sum >>> 1) ^ (sum & 1 ? 0xedb88320 : 0);
  }
  return ~sum >>> 0;
}
