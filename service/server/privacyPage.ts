/*
 * Builds a complete web page from fixed texts and returns it as a string. The texts lie in a
 * constant list with one policy per language; a helper turns each into a section of its own, in
 * the order of the list, and the page's template takes in the sections. Nothing is read from a
 * request or from the service's records, so the answer is the same at every call.
 */
import { html, type Html } from '../printing/html';

interface Policy {
  /**
   * Goes into the section's "lang" attribute, so it has to be a language tag that browsers know,
   * such as "hi".
   */
  language: string;
  title: string;
  sentences: string[];
}

/** In both languages: who opens the page may not be signed in yet, and a phone's own language isn't the app's. */
const POLICIES: Policy[] = [
  {
    language: 'en',
    title: 'Privacy policy',
    sentences: [
      'This pharmacy service runs on the computer on which it was started, and only that computer reaches it.',
      'It keeps what the pharmacy enters: its staff, products, bills and accounts, the names and phone numbers of customers, their prescriptions and photos of them.',
      'The records lie in a file on that computer, archives of old years beside it. Passwords are kept so that nobody can read them.',
      'It passes nothing on to anybody, shows no advertising and counts no visits. What you print, export or send by chat goes only where you send it.',
      'Staff see what their role allows. The pharmacy corrects its records itself; whoever deletes these files deletes them all.',
    ],
  },
  {
    language: 'hi',
    title: 'प्राइवेसी पॉलिसी',
    sentences: [
      'यह सर्विस उसी कंप्यूटर पर चलती है जिस पर इसे शुरू किया गया, और सिर्फ़ वही कंप्यूटर इस तक पहुँचता है।',
      'इसमें वही रहता है जो फ़ार्मेसी भरती है: स्टाफ़, प्रोडक्ट, बिल और हिसाब, ग्राहकों के नाम और फ़ोन नंबर, उनकी पर्चियाँ और पर्चियों की फ़ोटो।',
      'सारे रिकॉर्ड उसी कंप्यूटर की एक फ़ाइल में रहते हैं, पुराने सालों के आर्काइव उसके पास। पासवर्ड ऐसे रखे जाते हैं कि कोई पढ़ न सके।',
      'यहाँ से किसी को कुछ नहीं भेजा जाता, न विज्ञापन दिखते हैं, न यह गिना जाता है कि कौन आया। जो आप प्रिंट करें, एक्सपोर्ट करें या चैट से भेजें, वह वहीं जाता है जहाँ आप भेजें।',
      'स्टाफ़ को वही दिखता है जो उनके रोल में है। फ़ार्मेसी अपने रिकॉर्ड ख़ुद ठीक करती है; ये फ़ाइलें मिटाने से सारे रिकॉर्ड मिट जाते हैं।',
    ],
  },
];

/** The page that says what the service does with the data it is given. */
export function privacyPage(): string {
  // The page's own "lang" and its tab title are English; each section then names its language for
  // itself. The styles stand inside the page, which therefore loads no other file.
  const page = html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <title>Privacy policy · Tarvelo</title>
        <style>
          :root {
            color-scheme: light dark;
          }
          body {
            font:
              1rem/1.6 system-ui,
              sans-serif;
            max-width: 40rem;
            margin: 0 auto;
            padding: 1rem 1.25rem;
          }
          h1 {
            font-size: 1.5rem;
          }
        </style>
      </head>
      <body>
        ${POLICIES.map(section)}
      </body>
    </html>`;
  return page.markup;
}

/**
 * Marks the language on the section, so that browsers and screen readers treat the Hindi text as
 * Hindi inside an English page. Each sentence becomes a paragraph.
 */
function section({ language, title, sentences }: Policy): Html {
  return html`<section lang="${language}">
    <h1>${title}</h1>
    ${sentences.map((sentence) => html`<p>${sentence}</p>`)}
  </section>`;
}
