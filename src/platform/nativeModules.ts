import { NativeEventEmitter, NativeModules } from 'react-native';

/**
 * The app's own native modules for Android: all that the app asks of them, and all that it relies on. They are built
 * elsewhere, from this file.
 *
 * **How they come.** Each is a React Native module (a TurboModule, or one of the older kind) of the name that it has
 * here, in an npm package among the app's dependencies. Autolinking finds it by its `android` folder, whose manifest
 * brings its own services and file providers. Nothing can be kept in the app's `android` folder, which is made anew
 * for each build. The app runs without any of them, and says what is unavailable.
 *
 * **Calls.** What answers a promise settles it once, whatever happens: also when the user leaves the module's screen,
 * when Android takes that screen away, and when another call ends it. Until then the app's buttons wait. A failure is
 * `promise.reject(code, message)` with one of the codes that stand with the call; the message is English, for whoever
 * looks for the fault. What answers nothing must not throw. Several calls may be under way at a time, and they come on
 * a thread of React Native, not on the one that draws. Images, recordings and workbooks travel as Base64, without line
 * breaks and without "data:…," in front.
 *
 * **Permissions** stand in the app's manifest, and the app asks the user before it calls. A module asks for none: where
 * one is missing, it says so with the code for that.
 *
 * **Screens** that a module opens speak the `language` that they are given, stand clear of the system's bars, and are
 * closed by the back gesture as if the user had given up. That of `openLive` is a dialog in the app's own activity:
 * behind another activity React Native's timers stand still, and the app has to answer while the camera is open.
 *
 * **Events** go out through React Native's `RCTDeviceEventEmitter` under the name of their stream in `ZorvEvents`. A
 * module that has a stream also has the methods `addListener(name: string)` and `removeListeners(count: number)`, which
 * may do nothing.
 *
 * **`ZorvFollowUp`** is a headless task of the app without data, which `ZorvNotify` starts: see `schedule`.
 */
interface ZorvModules {
  ZorvSpeech: SpeechModule;
  ZorvBarcode: LiveBarcodeCamera & { capture: BarcodePhoto };
  ZorvOcr: PhotoCapture;
  ZorvFiles: FilesModule;
  ZorvPrint: PrintModule;
  ZorvSpeak: ReadingVoice;
  ZorvNotify: Notifier;
}

/** What the modules report by themselves, by the name of the stream. */
interface ZorvEvents {
  /** Of `ZorvSpeech`. */
  ZorvSpeechEvent: SpeechEvent;
  /** Of `ZorvBarcode`, while its camera is open. */
  ZorvLiveScan: LiveScanEvent;
}

/** A promise, and the codes with which it may be rejected. */
type Answer<Value, Code extends string = never> = [Code] extends [string] ? Promise<Value> : never;

/** English or Hindi. */
type Language = 'en' | 'hi';

/**
 * Listens to one phrase at a time. The app promises its users that nobody but the pharmacy's own server hears them: so
 * speech is recognised on the device itself or not at all, and never by a service of the system that sends it away.
 */
export interface SpeechModule {
  isAvailable: () => Answer<{
    /** Whether the device can listen at all. */
    available: boolean;
    /** Whether the device recognises speech itself, in at least one language. */
    onDevice: boolean;
  }>;
  /** Resolves when the microphone is open; what is heard follows as events, up to "end". */
  start: (options: {
    /** After so many seconds the recording ends by itself, as after `stop`. */
    maxSeconds: number;
    /** The language and its country, such as "hi-IN" or "en-IN". */
    locale: string;
    /** Names that are likely to be said, such as those of medicines; may be empty. */
    hints: readonly string[];
  }) => Answer<void, SpeechFailure>;
  /** The user has said everything; the result follows. Without an input it does nothing. */
  stop: () => Answer<void>;
  /** Drops what was said. No event of that input comes after it, for the next one may already be listening. */
  cancel: () => Answer<void>;
}

type SpeechFailure =
  /** The microphone is not allowed. */
  | 'permission'
  /** The device can't listen. */
  | 'unavailable'
  /** The microphone doesn't work, or another app has it. */
  | 'audio'
  /** Another input is being finished. */
  | 'busy'
  | 'language_not_supported'
  /** The language has yet to be downloaded in the system's settings. */
  | 'language_unavailable'
  /** Nobody spoke. */
  | 'no_speech'
  /** Nothing was understood. */
  | 'no_match'
  /** The recording is too long to send. */
  | 'too_long';

/**
 * What the recognizer reports. "ready" comes first; then one of "final", "recorded" and "error"; "end" is
 * always the last.
 */
export type SpeechEvent =
  /** The device is listening. */
  | { type: 'ready' }
  /** Somebody has begun to speak. */
  | { type: 'begin' }
  /** How loud it is, some ten times a second: `level` from 0 to 1, or `rms` as Android's own recognizer gives it. */
  | { type: 'volume'; level?: number; rms?: number }
  /** What was understood so far, the best first. */
  | { type: 'partial'; results: readonly SpeechResult[] }
  /** Somebody has stopped speaking. */
  | { type: 'speechEnd' }
  /** What was said, the best first. */
  | { type: 'final'; results: readonly SpeechResult[] }
  /** The device doesn't recognise this language: the pharmacy's server turns the recording into text. */
  | { type: 'recorded'; audio: Recording }
  | { type: 'error'; code: SpeechFailure }
  | { type: 'end' };

export interface SpeechResult {
  transcript: string;
  /** From 0 to 1; -1 or nothing when the recognizer doesn't rate it. */
  confidence?: number;
}

/**
 * Recorded speech, in one channel at some 32 kbit/s: clear enough, and small enough for a slow connection.
 */
export interface Recording {
  base64: string;
  /** The kind of recording, such as "audio/mp4" or "audio/ogg". */
  mediaType: string;
}

/**
 * The camera screen that reads barcodes and the names on packs as they come into view. In a single scan the app closes
 * it at the first product; in a session it fills a cart of its own, until the user taps Done.
 */
export interface LiveBarcodeCamera {
  /** Shows the screen, and resolves when it is closed, by whomever. A second one is never opened over it. */
  openLive: (options: LiveOptions & { language: Language }) => Answer<{ reason: ClosingReason }>;
  /** A line of text for the user; or the frame whose barcode was just taken, to be marked in the picture. */
  liveStatus: (status: { text: string } | { frameAt: number }) => void;
  /** Offers products; the one that the user taps comes back as "choice". New ones take the place of old ones. */
  liveChoices: (products: readonly ProductChoice[]) => void;
  /** The label of the latest "ocr" is dealt with, and the next may be sent; none until the camera opens again if `isOff`. */
  liveOcrDone: (isOff: boolean) => void;
  /** Puts one more of a product into the cart. Without a name it has the one of the scan index. */
  liveAdd: (product: { productId: string; name: string | null; frameAt: number }) => void;
  /** The rows of "done" could not be taken over: the cart stays, and Done can be tapped again. */
  liveDoneFailed: () => void;
  /** Closes the screen. */
  liveFinish: () => void;
  /** The stored scan index; null without one. A camera that knows no products has neither this nor `saveScanIndex`. */
  scanIndexInfo?: () => Answer<ScanIndexInfo | null>;
  /** Stores a `ScanIndex`, as JSON, in place of the old one, also for the next start; a broken one changes nothing. */
  saveScanIndex?: (text: string) => Answer<ScanIndexInfo, 'invalid' | 'storage'>;
}

export interface LiveOptions {
  /** Collect packs in a cart until the user taps Done. */
  session: boolean;
  /** Offer a way out to choosing a photo, which closes the screen with the reason "photo". */
  photo: boolean;
  /** Always false. */
  dev: boolean;
  /** Read the names on packs, too. */
  labels: boolean;
}

export type ClosingReason =
  /** Closed by the user. */
  | 'closed'
  /** Closed by `liveFinish`. */
  | 'finished'
  /** The user wants to choose a photo. */
  | 'photo'
  | 'permission_denied'
  /** The device has no camera, or another app has it. */
  | 'no_camera';

/**
 * What the live scanner reports. `frameAt` is when a picture was taken, in milliseconds; the app only hands
 * it back, and 0 where it has none.
 */
export type LiveScanEvent =
  /** Once, when the picture is there. A camera that can't focus on what is near sees small print only from afar. */
  | { type: 'capabilities'; autofocus: boolean }
  /**
   * Every barcode in view, as often as it is read: the app takes it once, and looks it up, for only the server knows on
   * which of a product's packs it stands. `format` is "EAN13", "Code128", "DataMatrix" or the like.
   */
  | { type: 'barcode'; value: string; format: string; frameAt: number }
  /** A name in view is that of one product of the scan index. In a session the camera has put it into its cart. */
  | { type: 'match'; productId: string }
  /** A name in view may be that of several products; the app answers with `liveChoices`. */
  | { type: 'candidates'; items: readonly ProductChoice[] }
  /** A label in view that can't be read on the device, for the pharmacy's server. One at a time, see `liveOcrDone`. */
  | { type: 'ocr'; image: CapturedImage; frameAt: number }
  /** The user has tapped one of the offered products. In a session the app then calls `liveAdd`. */
  | { type: 'choice'; productId: string; name: string }
  /** The user has tapped Done. The cart waits for `liveFinish` or `liveDoneFailed`. */
  | { type: 'done'; rows: readonly ScanRow[] };

export interface ProductChoice {
  id: string;
  name: string;
}

/** A row of the cart. */
export interface ScanRow {
  productId: string;
  name: string;
  /** Whole packs, from 1 to 999. */
  quantity: number;
  /** The batch number as read from the pack, or empty. */
  batch: string;
}

/** What the pharmacy sells, as its server writes it and `saveScanIndex` gets it. */
export interface ScanIndex {
  /** A new version as soon as anything in the index is different. */
  version: string;
  /** `barcodes` tells a product's own codes from whatever else is printed or stuck on a pack. */
  products: { id: string; name: string; barcodes: string[] }[];
}

export type ScanIndexInfo = Pick<ScanIndex, 'version'>;

/** Takes one photo of a barcode, for the server to read; null when the user gives up. */
export type BarcodePhoto = () => Answer<CapturedImage | null, PhotoFailure>;

/** Takes photos of papers that the server is to read. Nothing of them stays on the device. */
export interface PhotoCapture {
  isAvailable: () => Answer<{
    /** There is at least one way. */
    available: boolean;
    /** `scan` works. */
    scanner?: boolean;
    /** `pick` works; it does unless this is false. */
    picker?: boolean;
    /** Always true: the server reads, not the device. */
    onServer?: boolean;
  }>;
  /** Opens the document scanner for one page; null when the user gives up. */
  scan: (options: { language: Language }) => Answer<Capture | null, PhotoFailure>;
  /** Opens the system's photo picker for one photo; null when the user gives up. */
  pick: (options: { language: Language } | null) => Answer<Capture | null, PhotoFailure>;
}

export interface Capture {
  image: CapturedImage;
}

/**
 * A photo to send. It is upright, with its longer side up to 3000 pixels: small print stays readable, and the
 * photo small enough.
 */
export interface CapturedImage {
  base64: string;
  /** "image/jpeg" or "image/png"; a JPEG when it is missing. */
  mediaType?: string;
}

type PhotoFailure =
  /** There is no document scanner. */
  | 'scanner_unavailable'
  /** There is no photo picker. */
  | 'picker_unavailable'
  | 'no_camera'
  | 'camera_denied'
  /** The chosen photo can't be opened. */
  | 'read_failed'
  /** Taking the photo failed. */
  | 'recognition_failed'
  /** The scanner came back without a photo, though the user didn't give up. */
  | 'no_image'
  /** Another scanner or picker is open. */
  | 'busy'
  /** The app isn't in front, so that nothing can be opened. */
  | 'no_activity'
  | 'unavailable';

export interface FilesModule {
  /** Opens the system's file picker for one file; null when the user picks none. */
  pickText: (options: {
    mimeTypes: readonly string[];
    /** Workbooks (.xlsx and .xls) may be picked, too. */
    allowSheets: boolean;
    language: Language;
  }) => Answer<
    PickedFile | null,
    /** Larger than 4 MB. */
    | 'too_large'
    /** Neither text nor a workbook that is allowed, whatever its name says. */
    | 'not_text'
    | 'read_failed'
    | 'no_activity'
  >;
}

/**
 * A chosen file with its name as the user knows it. Text is read as UTF-8, as UTF-16 if it begins with the
 * mark for that, and else as Windows-1252, as spreadsheet programs save it. A workbook comes as it is.
 */
export type PickedFile = { name: string; text: string } | { name: string; base64: string };

export interface PrintModule {
  /** The Bluetooth devices that the phone is paired with; they need not be switched on. */
  pairedPrinters: () => Answer<PairedPrinter[], 'bluetooth_off' | 'no_permission'>;
  /**
   * Prints a receipt: lines of 32 or 48 signs, each ended by "\n", in letters of one width. Names may hold Hindi, which
   * is printed as a picture where the printer has no such letters. Resolves when everything is sent. Receipts follow
   * each other in the order of the calls.
   */
  printText: (
    address: string,
    text: string,
    options: {
      /** Cut the paper behind it, where the printer can. */
      cut: boolean;
      /** Open the cash drawer that is plugged into the printer. */
      drawer: boolean;
    },
  ) => Answer<
    void,
    | 'bluetooth_off'
    | 'no_permission'
    /** The phone doesn't know the address any more. */
    | 'not_paired'
    | 'connect_failed'
    /** The printer stopped answering, so that a part may be missing on paper. */
    | 'write_failed'
  >;
  /**
   * Opens the system's print screen for a whole HTML document on A4, as a job of this name, and resolves when it is
   * open; whether the user prints is not told. The document needs no network. It holds what customers typed, so it is
   * drawn without scripts and without access to files.
   */
  printHtml: (
    html: string,
    title: string,
  ) => Answer<
    void,
    | 'no_activity'
    /** The device has no print service, or nothing that draws HTML. */
    | 'unavailable'
  >;
}

export interface PairedPrinter {
  address: string;
  name: string;
  /** Whether the device declares itself a printer. */
  printer: boolean;
}

export interface ReadingVoice {
  /** Reads a text aloud, and resolves when it has ended or was stopped. It ends what is being read. */
  speak: (
    text: string,
    language: Language,
  ) => Answer<
    void,
    /** The device has no voice for the language. */
    'language_missing' | 'failed'
  >;
  /** Without a reading it does nothing. */
  stop: () => Answer<void>;
}

/** Wakes the app from time to time, and posts notifications on the device. */
export interface Notifier {
  /**
   * From now on, starts the headless task "ZorvFollowUp" once a day in the morning, as soon as there is a network: also
   * after the phone was switched off, and also while the app is open, so it has to be allowed in the foreground. A
   * worker starts it, for Android refuses a service that begins in the background. The task asks the server, calls
   * `show` if there is something to tell, and never fails; it may take two minutes. Called again, this changes nothing.
   */
  schedule: () => void;
  /** Nobody is signed in: ends that. */
  cancel: () => void;
  /**
   * Posts a notification in the channel of this name, in place of the one before. `body` has one line for each matter.
   * A tap on it opens the app's main activity with the link as the data of an `ACTION_VIEW` intent.
   */
  show: (channel: string, title: string, body: string, link: string) => void;
}

/** One of the app's own native modules; undefined where the app was built without it. */
export function nativeModule<Name extends keyof ZorvModules>(name: Name): ZorvModules[Name] | undefined {
  return NativeModules[name] ?? undefined;
}

/** Calls back at each event of a module's stream, until the returned function is called. */
export function onModuleEvent<Stream extends keyof ZorvEvents>(
  name: keyof ZorvModules,
  stream: Stream,
  onEvent: (event: ZorvEvents[Stream]) => void,
): () => void {
  const subscription = new NativeEventEmitter(NativeModules[name]).addListener(stream, (event) =>
    onEvent(event as ZorvEvents[Stream]),
  );
  return () => subscription.remove();
}
