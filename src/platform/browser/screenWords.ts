/**
 * Holds the words of these screens in two languages and picks one set by the page's `lang`. The
 * English set also defines the type, so a key missing from the Hindi one fails type checking.
 * Screens ask once when they open and keep those words until closed.
 */
const english = {
  scan: 'Scan barcode',
  aim: 'Hold the barcode in front of the camera',
  whichOne: 'Which one is it?',
  noneOfThese: 'None of these',
  readLabel: 'Read the label',
  choosePhoto: 'Choose photo',
  takePhoto: 'Take photo',
  oneMore: 'One more',
  oneLess: 'One less',
  leaveCart: 'Close without adding what you scanned?',
  leave: 'Close without adding',
  keepScanning: 'Keep scanning',
  done: 'Done',
  close: 'Close',
  share: 'Share',
  copy: 'Copy',
  copied: 'Copied',
  print: 'Print',
};

const hindi: typeof english = {
  scan: 'बारकोड स्कैन करें',
  aim: 'बारकोड को कैमरे के सामने रखें',
  whichOne: 'इनमें से कौन सा है?',
  noneOfThese: 'इनमें से कोई नहीं',
  readLabel: 'लेबल पढ़ें',
  choosePhoto: 'फ़ोटो चुनें',
  takePhoto: 'फ़ोटो लें',
  oneMore: 'एक और',
  oneLess: 'एक कम',
  leaveCart: 'स्कैन किया सामान जोड़े बिना बंद करें?',
  leave: 'बिना जोड़े बंद करें',
  keepScanning: 'स्कैन जारी रखें',
  done: 'हो गया',
  close: 'बंद करें',
  share: 'शेयर करें',
  copy: 'कॉपी करें',
  copied: 'कॉपी हो गया',
  print: 'प्रिंट करें',
};

/** The texts of the screens that stand in for native ones, in the page's language. */
export function screenWords(): typeof english {
  // Only exactly "hi" gives Hindi; "hi-IN" or an empty `lang` gives English.
  return document.documentElement.lang === 'hi' ? hindi : english;
}
