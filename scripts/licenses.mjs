// Collects the licence texts of every package that goes into the client.
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

const root = join(import.meta.dirname, '..');
const isLicence = (name) => /^(licen[cs]e|copying|notice)/i.test(name);

/** The installed packages that the client is built from, and the runtime that it is packed with. */
function shippedPackages() {
  const { packages } = JSON.parse(readFileSync(join(root, 'package-lock.json'), 'utf8'));
  return Object.entries(packages)
    .filter(
      ([path, { dev, devOptional }]) => path !== '' && ((!dev && !devOptional) || path === 'node_modules/electron'),
    )
    .map(([path, { version, license }]) => ({
      folder: join(root, path),
      title: `${path.slice(path.lastIndexOf('node_modules/') + 'node_modules/'.length)} ${version}`,
      license,
    }))
    .filter(({ folder }) => existsSync(folder))
    .sort((one, other) => one.title.localeCompare(other.title, 'en'));
}

/** Writes one text file with all of them, for the licence page. */
export function writeLicenses(file) {
  const line = '-'.repeat(80);
  const sections = shippedPackages().map(({ folder, title, license }) => {
    const texts = readdirSync(folder, { withFileTypes: true })
      .filter((entry) => entry.isFile() && isLicence(entry.name))
      .map((entry) => readFileSync(join(folder, entry.name), 'utf8').trim());
    if (texts.length === 0) {
      const { author, homepage } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'));
      texts.push(`By ${author?.name ?? author ?? 'its contributors'}${homepage ? `, ${homepage}` : ''}`);
    }
    return [line, title, `License: ${license ?? 'see text'}`, line, '', ...texts.flatMap((text) => [text, ''])].join(
      '\n',
    );
  });
  writeFileSync(file, `${sections.join('\n')}\n`);
}
