import { escapeFrontDialog } from './dialog.web';
import { whenIdle } from './whenIdle.web';

/** How often back can be pressed before the first press has been answered, as happens on a slow phone. */
const SPARE_ENTRIES = 3;

/**
 * Lets the browser's back button close a dialog or step back a screen; where `stepBack` finds nothing to step
 * back from, it leaves the page as usual. Call the returned function to stop.
 */
export function onBrowserBack(stepBack: () => boolean): () => void {
  /** The back button uses up an entry of the history each time, so there must be some to spare. */
  const keepPage = () => {
    for (let entry = spareEntries(); entry < SPARE_ENTRIES; entry++) history.pushState(entry + 1, '');
  };
  const step = () => {
    const left = spareEntries();
    if (left === SPARE_ENTRIES) return;
    if (escapeFrontDialog() || stepBack()) keepPage();
    else history.go(-left - 1);
  };
  const keepPageSoon = () => {
    if (spareEntries() < SPARE_ENTRIES) void whenIdle().then(keepPage);
  };
  // Whoever is still here after pressing back, because no page came before this one, goes on working.
  const listeners = { popstate: step, click: keepPageSoon, keydown: keepPageSoon };

  keepPageSoon();
  for (const [event, listener] of Object.entries(listeners))
    window.addEventListener(event, listener, { capture: true });
  return () => {
    for (const [event, listener] of Object.entries(listeners))
      window.removeEventListener(event, listener, { capture: true });
  };
}

/** Each entry that the app has added holds its place among them. */
function spareEntries(): number {
  return typeof history.state === 'number' ? history.state : 0;
}
