/** A name of the solid style, classes as they stand in a template, a pair of style and name, or an icon definition. */
export type IconName = string | readonly [string, string] | { prefix: string; iconName: string };

const classOf = (name: string): string => (name.startsWith('fa-') ? name : `fa-${name}`);

/** The server and older records name an icon in any of these ways. */
export function iconClasses(icon: IconName): string {
  if (typeof icon === 'string') return icon === '' || /\s/.test(icon.trim()) ? icon : `fas ${classOf(icon.trim())}`;
  const [style, name] = 'prefix' in icon ? [icon.prefix, icon.iconName] : icon;
  return `${style} ${classOf(name)}`;
}
