import type { Page } from 'playwright/test';
import type { DesktopApi, MessageName, OperationArguments, RequestName } from '../../src/bridge/operations';

/** Calls an operation of the bridge as the front end does. */
export async function callBridge<Name extends RequestName | MessageName>(
  page: Page,
  name: Name,
  ...parameters: OperationArguments<Name>
): Promise<unknown> {
  return await page.evaluate(
    ([operation, values]) => {
      const { desktopApi } = window as unknown as { desktopApi: DesktopApi };
      return (desktopApi[operation] as (...content: unknown[]) => unknown)(...values);
    },
    [name, parameters as unknown[]] as const,
  );
}
