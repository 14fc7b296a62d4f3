/** One argument of the Exec line: quoted, so that blanks and signs in a path mean themselves. */
function quoted(argument: string): string {
  const escaped = argument.replace(/["`$\\]/g, '\\$&').replaceAll('%', '%%');
  // The value is a string of its own, in which a backslash is written twice
  return `"${escaped}"`.replaceAll('\\', '\\\\');
}

export function desktopEntry(name: string, command: string[]): string {
  return ['[Desktop Entry]', 'Type=Application', `Name=${name}`, `Exec=${command.map(quoted).join(' ')}`, ''].join(
    '\n',
  );
}

/** Desktops switch an entry off by a line in it and leave the file. */
export function isDesktopEntryActive(text: string): boolean {
  return !/^\s*(Hidden\s*=\s*true|X-GNOME-Autostart-enabled\s*=\s*false)\s*$/im.test(text);
}
