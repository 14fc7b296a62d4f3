/** A name of the solid style, a pair of style and name, or an icon definition. */
export type AlertIcon = string | readonly [string, string] | { prefix: string; iconName: string };

const classOf = (name: string): string => (name.startsWith('fa-') ? name : `fa-${name}`);

export function alertIconClasses(icon: AlertIcon): string {
  if (typeof icon === 'string') return `fas ${classOf(icon)}`;
  const [style, name] = 'prefix' in icon ? [icon.prefix, icon.iconName] : icon;
  return `${style} ${classOf(name)}`;
}
