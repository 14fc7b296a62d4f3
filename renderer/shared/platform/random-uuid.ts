const digits = Array.from({ length: 256 }, (_, byte) => byte.toString(16).padStart(2, '0'));
const dashesBefore = [4, 6, 8, 10];
/** Random bytes for many: to ask the system for each identifier alone takes a hundred times as long. */
const bytes = new Uint8Array(256 * 16);
let used = bytes.length;

/** A random identifier (version 4). */
export function randomUuid(): string {
  if (used === bytes.length) {
    crypto.getRandomValues(bytes);
    used = 0;
  }
  bytes[used + 6] = (bytes[used + 6]! & 0x0f) | 0x40;
  bytes[used + 8] = (bytes[used + 8]! & 0x3f) | 0x80;
  let identifier = '';
  for (let place = 0; place < 16; place++) {
    if (dashesBefore.includes(place)) identifier += '-';
    identifier += digits[bytes[used + place]!];
  }
  used += 16;
  return identifier;
}
