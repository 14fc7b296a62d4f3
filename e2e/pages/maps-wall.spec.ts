import type { Page } from 'playwright/test';
import { expect, test } from '../harness/fixtures';
import { SampleServer } from '../harness/server';

/** The wall as somebody sees it who looks at it; `cover` lies over the map, and is "nothing" while all of it is in sight. */
const lookAt = (page: Page) =>
  page.evaluate(() => {
    const canvas = document.querySelector('vtx-map-canvas');
    if (!canvas) throw new Error(`There is no map at ${location.hash}`);
    const { left, top, right, bottom } = canvas.getBoundingClientRect();
    const points: [number, number][] = [];
    for (let x = left + 10; x < Math.min(right, innerWidth); x += 40)
      for (let y = top + 10; y < Math.min(bottom, innerHeight); y += 40) points.push([x, y]);
    const cover = points
      .map(([x, y]) => document.elementFromPoint(x, y))
      .find((element) => element && !canvas.contains(element));
    const header = document.querySelector('vtx-mapeditors-view vtx-page > header');
    return {
      top,
      cover: cover ? `${cover.nodeName} ${cover.className}: ${cover.textContent}` : 'nothing',
      ages: document.querySelector('vtx-mapeditors-view')!.textContent.split('Not up to date since').length - 1,
      name: header?.querySelector('.subtitle')?.textContent ?? '',
    };
  });

test('a rotation in full screen, left alone for an hour, stays what it is and says while it is old', async ({
  signedIn: page,
  server: first,
}) => {
  let server = first;
  await page.clock.install();
  await page.evaluate(() => (location.hash = '#/map_module/rotations/index'));
  const row = page.getByRole('row', { name: 'Wall of the control room' });
  await row.getByRole('button').last().click();
  // the pointer rests where the menu was
  await page.getByRole('menuitem', { name: 'View in fullscreen' }).click();

  const maps = /#\/map_module\/mapeditors\/view\/\d+\/true\/2,1,4\/30$/;
  const heading = page.locator('vtx-mapeditors-view vtx-page > header');
  const old = page.locator('vtx-mapeditors-view').getByText('Not up to date since');
  await expect(heading).toContainText('Sites');
  const top = (await page.locator('vtx-map-canvas').boundingBox())!.y;
  const others: string[] = [];
  page.on('framenavigated', (frame) => {
    if (!maps.test(frame.url())) others.push(frame.url());
  });
  const seen = new Set<string>();
  /** The wall and its server grow older, and somebody looks at the wall every 15 seconds. */
  const pass = async (seconds: number): Promise<void> => {
    for (let passed = 0; passed < seconds; passed += 15) {
      await page.clock.runFor(15_000);
      const { name, ages, ...wall } = await lookAt(page);
      expect(wall).toEqual({ cover: 'nothing', top });
      expect(ages).toBeLessThan(2);
      seen.add(name);
    }
  };
  const minutes = async (count: number): Promise<void> => {
    await server.control('advance', { seconds: count * 60 });
    await pass(count * 60);
  };

  await minutes(15);
  await expect(old).toHaveCount(0);
  expect([...seen].sort()).toEqual(['Frankfurt data centre', 'Sites', 'Web shop']);

  // a restart
  const { port } = new URL(server.address);
  const { administrator, operator } = server.keys;
  server.stop();
  await pass(60);
  await expect(old).toBeVisible();
  server = await SampleServer.start(
    `--port=${port}`,
    `--administrator-key=${administrator}`,
    `--operator-key=${operator}`,
  );
  try {
    await minutes(2);
    await expect(old).toHaveCount(0);
    await minutes(13);

    // a minute without a word: what was asked is answered only afterwards
    await server.switch({ path: '*', reverse: 1_000_000 });
    await pass(60);
    await expect(old).toBeVisible();
    await server.control('clear');
    await minutes(2);
    await expect(old).toHaveCount(0);
    await minutes(12);

    // for twenty seconds the server doesn't know the key; the client shows it again only after a while
    await server.switch({ path: '*', status: 401 });
    await pass(30);
    await expect(old).toBeVisible();
    await server.control('clear');
    await minutes(3);
    await expect(old).toHaveCount(0);
    await minutes(12);
    await expect(page).toHaveURL(maps);
    await expect(page.locator('#sidebar1')).toBeHidden();
    expect(others).toEqual([]);
  } finally {
    server.stop();
  }
});
