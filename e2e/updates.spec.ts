import { expect, test } from './harness/fixtures';

const listingUrl = 'https://downloads.vantorix.example/desktop';
const packageKinds = ['amd64.deb', 'x86_64.rpm', 'x64.pacman', 'x86_64.AppImage', 'arm64_darwin.dmg', 'x64_darwin.dmg'];

test('a newer version is offered, and a download that breaks off can be started again', async ({ signedIn }) => {
  const files = ['5.10.0', '5.9.0'].flatMap((version) =>
    packageKinds.map((kind) => `<a href="Vantorix-Desktop_${version}_${kind}">`),
  );
  await signedIn.route(listingUrl, (route) => route.fulfill({ body: files.join('\n') }));
  await signedIn.getByRole('button', { name: 'User menu' }).click();
  await signedIn.getByRole('menuitem', { name: 'Desktop settings' }).click();
  await signedIn.getByRole('button', { name: 'Check for an update' }).click();
  const modal = signedIn.getByRole('dialog', { name: 'New app version available' });
  await expect(modal).toContainText('v5.10.0 (manually)');

  // The maker's server can't be reached from a test
  await modal.getByRole('button', { name: 'Start download' }).click();
  await expect(modal.getByRole('alert')).toContainText('The download failed');
  await expect(modal.getByRole('button', { name: 'Start download' })).toBeEnabled();
});
