/** Gives a function that waits until a page asks for nothing any more; polling and hanging requests don't hold it up. */
export function watchRequests(page) {
  let running = 0;
  let lastChange = Date.now();
  const change = (step) => () => {
    running += step;
    lastChange = Date.now();
  };
  page.on('request', change(1));
  page.on('requestfinished', change(-1));
  page.on('requestfailed', change(-1));
  return async () => {
    const deadline = Date.now() + 10_000;
    lastChange = Date.now();
    while (Date.now() < deadline && (running > 0 || Date.now() - lastChange < 400)) {
      await new Promise((done) => setTimeout(done, 50));
    }
  };
}
