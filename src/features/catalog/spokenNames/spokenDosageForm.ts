import { wordKey } from './devanagari';
import { onFirstUse } from './onFirstUse';

/** How speech recognition writes the English words for what a medicine comes as, and the Hindi words for them. */
const DOSAGE_FORM_WORDS = {
  syrup: 'सिरप सीरप सिरफ शिरप',
  tablet: 'टैबलेट टेबलेट टॅबलेट टैब्लेट टेब्लेट टॅब्लेट टेबलेट्स टैबलेट्स टॅबलेट्स गोली गोलियाँ गोळी गोळ्या टिकिया',
  tab: 'टैब टॅब टेब',
  capsule: 'कैप्सूल कॅप्सूल केप्सूल कैपसूल कॅपसूल कैप्सुल कॅप्सुल कैप्सूल्स कॅप्सूल्स',
  cap: 'कैप कॅप',
  cream: 'क्रीम क्रिम',
  drops: 'ड्रॉप्स ड्रॉप ड्रोप्स ड्रोप ड्राप्स ड्राप थेंब',
  injection: 'इंजेक्शन इन्जेक्शन इंजेक्षन इंजक्शन इंजेक्शन्स',
  gel: 'जेल जैल',
  powder: 'पाउडर पावडर पाऊडर पॉवडर पौडर',
  ointment: 'ऑइंटमेंट ऑईंटमेंट ओइंटमेंट ऑयंटमेंट ऑइन्टमेन्ट मलम मरहम',
  strip: 'स्ट्रिप स्ट्रीप स्ट्रिप्स',
  suspension: 'सस्पेंशन सस्पेन्शन',
  lotion: 'लोशन',
  spray: 'स्प्रे',
  inhaler: 'इनहेलर इन्हेलर',
  sachet: 'सैशे सॅशे साशे',
  bottle: 'बोतल बॉटल बाटली',
  tube: 'ट्यूब',
};

const englishWords = onFirstUse(
  () =>
    new Map(
      Object.entries(DOSAGE_FORM_WORDS).flatMap(([english, words]) =>
        words.split(' ').map((word) => [wordKey(word), english] as const),
      ),
    ),
);

/** The English word for a dosage form: "गोली" and "टैबलेट" give "tablet"; undefined for any other word. */
export function spokenDosageForm(word: string): string | undefined {
  return englishWords().get(wordKey(word));
}
