import { HttpContext, HttpContextToken } from '@angular/common/http';

/** Set on requests whose 403 or 404 must not throw the user off the page: polls, hover details, widgets, map items. */
export const SkipErrorPageRedirect = new HttpContextToken<boolean>(() => false);

export interface SignInTarget {
  serverURL: string;
  authorization: string;
}

/** A sign-in is tried against a server and key of its own; the ones in use stay until it has succeeded. */
export const SignInTargetToken = new HttpContextToken<SignInTarget | null>(() => null);

export const backgroundContext = (): HttpContext => new HttpContext().set(SkipErrorPageRedirect, true);
