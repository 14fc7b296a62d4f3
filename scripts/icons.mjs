// Draws the icons of the windows, the tray and the installers from packaging/icons/icon.svg. Run it after a change there.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { chromium } from 'playwright';

const root = join(import.meta.dirname, '..');
const drawing = readFileSync(join(root, 'packaging/icons/icon.svg')).toString('base64');
const browser = await chromium.launch({ executablePath: '/usr/bin/chromium', args: ['--no-sandbox'] });
const page = await browser.newPage();

async function draw(size) {
  await page.setViewportSize({ width: size, height: size });
  await page.setContent(
    `<style>body{margin:0}img{display:block;width:${size}px}</style><img src="data:image/svg+xml;base64,${drawing}">`,
  );
  return page.screenshot({ omitBackground: true });
}

/** A Windows icon is a list of pictures: a header, an entry of 16 bytes for each, then the PNG files. */
function windowsIcon(pictures) {
  const header = Buffer.alloc(6 + 16 * pictures.length);
  header.writeUInt16LE(1, 2);
  header.writeUInt16LE(pictures.length, 4);
  let offset = header.length;
  pictures.forEach(({ size, png }, index) => {
    const entry = 6 + 16 * index;
    header.writeUInt8(size % 256, entry);
    header.writeUInt8(size % 256, entry + 1);
    header.writeUInt16LE(1, entry + 4);
    header.writeUInt16LE(32, entry + 6);
    header.writeUInt32LE(png.length, entry + 8);
    header.writeUInt32LE(offset, entry + 12);
    offset += png.length;
  });
  return Buffer.concat([header, ...pictures.map(({ png }) => png)]);
}

function save(path, content) {
  mkdirSync(dirname(join(root, path)), { recursive: true });
  writeFileSync(join(root, path), content);
}

save('packaging/icons/icon.png', await draw(1024));
save('static/favicon.png', await draw(256));
// the macOS menu bar shows pictures in their own size
save('static/mini-favicon.png', await draw(18));
const pictures = [];
for (const size of [16, 24, 32, 48, 256]) pictures.push({ size, png: await draw(size) });
save('static/app-logos/logo-one.ico', windowsIcon(pictures));
await browser.close();
