/** A cheap phone on a poor line: latency in ms there and back, throughput in bytes a second. */
const LATENCY = 150;
const THROUGHPUT = 1_600_000 / 8;
const SLOWER_PROCESSOR = 4;
/** The page, its code and the news cannot be asked for at once. */
const LEAST_TRIPS = 3;

const CARD = '.news-feed-post-headline';
const PHONE = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true };

/**
 * Opens the client as a signed-in employee whose phone has nothing cached. Answers how long the first news card
 * takes (in ms), what had to come until then (in bytes), and how many times the least that the line needs for it.
 */
export async function measureFirstCard(browser, address) {
  const context = await browser.newContext({ ...PHONE, baseURL: address });
  await context.request.post('/sandbox/sign-in?as=employee');
  const page = await context.newPage();
  const session = await context.newCDPSession(page);
  await session.send('Network.enable');
  await session.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: LATENCY,
    downloadThroughput: THROUGHPUT,
    uploadThroughput: THROUGHPUT,
  });
  await session.send('Emulation.setCPUThrottlingRate', { rate: SLOWER_PROCESSOR });
  await page.addInitScript(noteFirstCard, CARD);
  await page.goto('/', { waitUntil: 'commit' });
  const noted = await page.waitForFunction(() => window.firstCard);
  const { time, bytes } = await noted.jsonValue();
  await context.close();
  const least = (bytes / THROUGHPUT) * 1000 + LEAST_TRIPS * LATENCY;
  return { time, bytes, ratio: time / least };
}

/** Runs in the page. */
function noteFirstCard(card) {
  const observer = new MutationObserver(() => {
    if (!document.querySelector(card)) return;
    observer.disconnect();
    const time = performance.now();
    const files = [
      ...performance.getEntriesByType('navigation'),
      ...performance.getEntriesByType('resource'),
    ].filter(({ responseEnd }) => responseEnd > 0 && responseEnd <= time);
    window.firstCard = { time, bytes: files.reduce((sum, { transferSize }) => sum + transferSize, 0) };
  });
  observer.observe(document, { childList: true, subtree: true });
}
