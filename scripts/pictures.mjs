// Draws the front end's pictures from packaging/pictures/ and the product's icon. Run it after a change there.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { chromium } from 'playwright';

const root = join(import.meta.dirname, '..');
const browser = await chromium.launch({ executablePath: '/usr/bin/chromium', args: ['--no-sandbox'] });
const page = await browser.newPage();
const font = readFileSync(
  join(root, 'node_modules/@fontsource-variable/inter/files/inter-latin-wght-normal.woff2'),
).toString('base64');

async function draw(source, target, width, height, script = () => undefined) {
  const picture = readFileSync(join(root, source), 'utf8');
  const face = `@font-face{font-family:"Inter Variable";src:url(data:font/woff2;base64,${font});font-weight:100 900}`;
  await page.setViewportSize({ width, height });
  await page.setContent(`<style>${face}body{margin:0}svg{display:block;width:100vw;height:100vh}</style>${picture}`);
  await page.evaluate(script);
  await page.evaluate(() => document.fonts.ready);
  const type = target.endsWith('.jpg') ? { type: 'jpeg', quality: 82 } : { type: 'png', omitBackground: true };
  const path = join(root, 'renderer/assets/images', target);
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, await page.screenshot(type));
}

/** Hills like the curves of measured values, one row behind the other. */
function drawCurves() {
  const lines = document.getElementById('lines');
  const curve = (level, height, phase) => {
    const points = [];
    for (let x = 0; x <= 1920; x += 12) {
      const angle = (x / 1920) * Math.PI * 2;
      const wave = Math.sin(angle * 1.3 + phase) + 0.55 * Math.sin(angle * 3.1 + phase * 2.3);
      const detail = 0.16 * Math.sin(angle * 9.7 + phase * 5) + 0.07 * Math.sin(angle * 23 + phase * 3);
      points.push(`${x},${(level - height * (wave + detail)).toFixed(1)}`);
    }
    return points.join(' ');
  };
  const shape = (name, attributes) => {
    const element = document.createElementNS('http://www.w3.org/2000/svg', name);
    for (const [key, value] of Object.entries(attributes)) element.setAttribute(key, value);
    lines.append(element);
  };
  const rows = [
    [640, 58, 0.4, 'url(#far)', 0.3],
    [760, 66, 2.1, 'url(#far)', 0.4],
    [890, 74, 3.9, 'url(#far)', 0.5],
    [1030, 70, 5.6, 'url(#near)', 0.6],
  ];
  for (const [level, height, phase, fill, opacity] of rows) {
    const points = curve(level, height, phase);
    shape('polygon', { points: `0,1200 ${points} 1920,1200`, fill });
    shape('polyline', { points, fill: 'none', stroke: '#8fd3d6', 'stroke-width': 1.6, opacity });
  }
}

await draw('packaging/icons/icon.svg', 'logos/logo_small.png', 256, 256);
await draw('packaging/pictures/vantorix-logo-url.svg', 'vantorix-logo-url.png', 600, 460);
await draw('packaging/pictures/error_403_kitty_512.svg', 'errors/error_403_kitty_512.png', 512, 512);
await draw('packaging/pictures/error_404_kitty_512.svg', 'errors/error_404_kitty_512.png', 512, 512);
await draw('packaging/pictures/login.svg', 'login.jpg', 1920, 1200, drawCurves);
await browser.close();
