import { escapeFrontDialog } from './dialog.web';

/**
 * Lets the browser's back button close a dialog or step back a screen; where `stepBack` finds nothing to step
 * back from, it leaves the page as usual. Call the answered function to stop.
 */
export function onBrowserBack(stepBack: () => boolean): () => void {
  const keepPage = () => history.pushState(null, '');
  const step = () => {
    if (escapeFrontDialog() || stepBack()) keepPage();
    else history.back();
  };
  keepPage();
  window.addEventListener('popstate', step);
  return () => window.removeEventListener('popstate', step);
}
