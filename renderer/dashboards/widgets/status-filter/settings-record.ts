/** A widget's settings, as the server keeps them: groups of values, which an older record may lack. */
export type Settings = object;

type Fields = Readonly<Record<string, unknown>>;

const isGroup = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** The value at a path such as "Host.name". */
export const valueAt = (settings: Settings, path: string): unknown =>
  path.split('.').reduce<unknown>((place, name) => (isGroup(place) ? place[name] : undefined), settings);

/** A copy with another value there; everything else stays the same object. */
export function withValueAt<Config extends Settings>(settings: Config, path: string, value: unknown): Config {
  const [name, ...rest] = path.split('.') as [string, ...string[]];
  const group = (settings as Fields)[name];
  return {
    ...settings,
    [name]: rest.length === 0 ? value : withValueAt(isGroup(group) ? group : {}, rest.join('.'), value),
  };
}
