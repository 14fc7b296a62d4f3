interface Route {
  path?: string;
  children?: Route[];
}

/** Values for the parameters of a path: of objects that the stand-in server has. */
const parameters: Record<string, string> = { type: 'host' };

function pathsOf(routes: readonly Route[], parent = ''): string[] {
  return routes.flatMap(({ path = '', children = [] }) => {
    const whole = [parent, path].filter((part) => part !== '').join('/');
    return [whole, ...pathsOf(children, whole)];
  });
}

/** The address of every screen, straight from the front end's route table: a new screen is in it by itself. */
export async function screenAddresses(): Promise<string[]> {
  // The table is only a list of paths here: its screens are fetched by the page, never by a test
  const table = '../../renderer/shell/routes.ts';
  const { routes } = (await import(table)) as { routes: Route[] };
  const paths = new Set(pathsOf(routes).filter((path) => path !== ''));
  return [...paths].map((path) =>
    path.replace('**', 'no/such/page').replace(/:(\w+)/g, (_, name: string) => parameters[name] ?? '1'),
  );
}
