import { Route, Routes, UrlSegment, UrlSegmentGroup } from '@angular/router';

/** The address at the start and the not-found page stand for no screen. */
const isScreen = ({ path }: Route): boolean => path !== '' && path !== '**';

function leadsTo(route: Route, path: readonly string[]): boolean {
  if (route.matcher) {
    const segments = path.map((name) => new UrlSegment(name, {}));
    return route.matcher(segments, new UrlSegmentGroup(segments, {}), route)?.consumed.length === path.length;
  }
  const names = route.path?.split('/') ?? [];
  return names.length === path.length && names.every((name, index) => name.startsWith(':') || name === path[index]);
}

/** The address of one of this client's screens that a text is, or nothing. */
export function clientAddress(text: string, routes: Routes): string | undefined {
  const address = text.trim();
  const path = /^\/([\w-]+(?:\/[\w,-]+)*)(?:\?\S*)?$/.exec(address)?.[1]?.split('/');
  return path && routes.some((route) => isScreen(route) && leadsTo(route, path)) ? address : undefined;
}
