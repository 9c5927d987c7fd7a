import { escapeFrontDialog } from './dialog.web';

const IN_APP = 'in-app';

/**
 * Lets the browser's back button close a dialog or step back a screen; where `stepBack` finds nothing to step
 * back from, it leaves the page as usual. Call the answered function to stop.
 */
export function onBrowserBack(stepBack: () => boolean): () => void {
  /** The back button uses up an entry of the history each time, so there must be one to spare. */
  const keepPage = () => {
    if (history.state !== IN_APP) history.pushState(IN_APP, '');
  };
  const step = () => {
    if (history.state === IN_APP) return;
    if (escapeFrontDialog() || stepBack()) keepPage();
    else history.back();
  };
  // Whoever is still here after pressing back, because no page came before this one, goes on working.
  const listeners = { popstate: step, click: keepPage, keydown: keepPage };

  keepPage();
  for (const [event, listener] of Object.entries(listeners))
    window.addEventListener(event, listener, { capture: true });
  return () => {
    for (const [event, listener] of Object.entries(listeners))
      window.removeEventListener(event, listener, { capture: true });
  };
}
