/*
 * Hindi texts for printing: choosing a paper size, sharing through WhatsApp, setting up a
 * Bluetooth printer and explaining why a print failed. The English namespace is imported as a
 * value, not just as a type, because one of its strings is reused here at run time. That string is
 * read while this module loads, so the English module must have been evaluated first; an import
 * cycle between the two could break this.
 */
import { printing as english } from '../en/printing';

/**
 * Keys must match the English object, but {{name}} and {{width}} sit inside plain strings that the
 * type does not check, so keep them exactly as spelt. With width 58, the saved-printer label ends
 * in "58 mm काग़ज़". The 32 and 48 characters per line quoted for 58 mm and 80 mm paper are fixed
 * text and do not follow any layout setting.
 */
export const printing: typeof english = {
  printed: 'प्रिंटर पर भेज दिया।',
  print: 'प्रिंट करें',
  whatsAppFailed: 'WhatsApp नहीं खुला।',
  a4Invoice: 'A4 बिल',
  sizeTitle: 'किस साइज़ में प्रिंट करें?',
  size: {
    savedDefault: '{{name}} (इस दुकान का प्रिंटर)',
    saved: 'सेव किया प्रिंटर · {{width}} mm काग़ज़',
    mm58: '2 इंच रसीद (58 mm)',
    mm58Help: 'छोटा रोल प्रिंटर, एक लाइन में 32 अक्षर',
    mm80: '3 इंच रसीद (80 mm)',
    mm80Help: 'आम रोल प्रिंटर, एक लाइन में 48 अक्षर',
    a4: 'पूरा पेज (A4)',
    a4Help: 'GST टैक्स इनवॉइस; A5 या दूसरा काग़ज़ प्रिंट स्क्रीन पर चुनें',
    a4CreditHelp: 'क्रेडिट नोट; A5 या दूसरा काग़ज़ प्रिंट स्क्रीन पर चुनें',
    a4DebitHelp: 'सप्लायर के लिए डेबिट नोट; A5 या दूसरा काग़ज़ प्रिंट स्क्रीन पर चुनें',
  },
  whatsApp: 'WhatsApp पर भेजें',
  whatsAppHelp: 'बिल पर लिखे ग्राहक के मोबाइल पर, या चैट ख़ुद चुनें',
  errors: {
    unavailable: 'इस डिवाइस पर प्रिंट नहीं हो सकता।',
    no_permission: 'प्रिंट करने के लिए Tarvelo को आसपास के डिवाइस ढूँढने और उनसे जुड़ने की परमिशन दें।',
    blocked:
      'Tarvelo के लिए आसपास के डिवाइस बंद हैं। प्रिंट करने के लिए उन्हें Settings › Apps › Tarvelo › Permissions में चालू करें।',
    bluetooth_off: 'प्रिंट करने के लिए Bluetooth चालू करें।',
    not_paired: 'यह प्रिंटर अब फ़ोन से पेयर नहीं है। Bluetooth की सेटिंग में उसे पेयर करें और फिर से चुनें।',
    connect_failed: 'प्रिंटर से जुड़ नहीं पाए। उसे चालू करें, फ़ोन के पास रखें और फिर कोशिश करें।',
    write_failed: 'प्रिंटर ने जवाब देना बंद कर दिया। उसका काग़ज़ और बिजली देखें, फिर कोशिश करें।',
    no_activity: 'Tarvelo खोलें और फिर कोशिश करें।',
  },
  deviceTitle: 'इस डिवाइस का Bluetooth प्रिंटर',
  none: 'कोई नहीं चुना: रसीद शेयर करने के लिए खुलती है',
  pairFirst:
    'पहले Android की Bluetooth सेटिंग में थर्मल प्रिंटर पेयर करें (उसका PIN अक्सर 0000 या 1234 होता है), फिर उसे यहाँ चुनें। इसके बाद बिल एक टैप में प्रिंट होंगे।',
  choose: 'प्रिंटर चुनें',
  change: 'प्रिंटर बदलें',
  remove: 'यह प्रिंटर इस्तेमाल न करें',
  test: 'टेस्ट प्रिंट',
  // A test of the printer, not of its fonts: many print no Devanagari.
  testText: english.testText,
  cut: 'हर बिल के बाद काग़ज़ काटें',
  cutHelp: 'बिना कटर वाले प्रिंटर पर इसका असर नहीं होता।',
  drawer: 'कैश ड्रॉअर खोलें',
  drawerHelp: 'प्रिंटर से जुड़े कैश ड्रॉअर के लिए।',
  isPrinter: 'प्रिंटर',
  nonePaired:
    'इस फ़ोन से कोई Bluetooth डिवाइस पेयर नहीं है। Android की Bluetooth सेटिंग में प्रिंटर पेयर करें, फिर कोशिश करें।',
};
