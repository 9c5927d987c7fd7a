/*
 * Maps error codes to the Hindi sentences a user reads when a request or a form entry is refused.
 * General failures such as a lost connection or a timeout sit at the top level, and the rest are
 * grouped by subject, so a message is reached by group and then key, as in `batch.mrp_invalid`.
 * The `validation` group differs: it mixes generic rules that name the field through
 * `propertyName` with sentences for one particular check. Many messages carry double-brace
 * placeholders that whoever shows the message must fill. The English group fixes the set of keys
 * through a type-only import, so nothing English is loaded from here at run time.
 */
import type { errors as english } from '../en/errors';

/**
 * The compiler checks keys only, so a renamed placeholder still compiles but is no longer filled.
 * Names vary between messages: a line number may be `lineNumber`, `number`, `n`, `line` or
 * `index`, so copy the one already used. Single braces in `document_numbering.prefix_invalid`,
 * such as {FY}, are literal text for the user to type. `label.image_too_large` prints `maxBytes`
 * without a unit, so the value must bring its own, whereas `validation.thePhotoMustBeAtMost` adds
 * MB. Limits written as digits, like 1–10 in `branch.code_invalid`, must be edited here by hand if
 * the rule changes.
 */
export const errors: typeof english = {
  concurrency_conflict: 'किसी और ने इसी समय इसे बदल दिया है। रीफ़्रेश करके फिर कोशिश करें।',
  duplicate: 'यही जानकारी वाला रिकॉर्ड पहले से मौजूद है।',
  http_error: 'सर्वर इस रिक्वेस्ट को पढ़ नहीं सका।',
  internal_error: 'सर्वर पर कुछ गड़बड़ हो गई। फिर कोशिश करें।',
  network_error: 'सर्वर से कनेक्शन नहीं हो रहा। अपना इंटरनेट देखें और फिर कोशिश करें।',
  not_found: 'नहीं मिला।',
  overlap: 'इसी समय के लिए एक रिकॉर्ड पहले से है।',
  rate_limited: 'बहुत ज़्यादा रिक्वेस्ट आ गई हैं। थोड़ा रुककर फिर कोशिश करें।',
  request_too_large: 'यह भेजने के लिए बहुत बड़ा है। इसे बाँट लें या छोटी फ़ाइल चुनें।',
  server_error: 'सर्वर पर कुछ गड़बड़ हो गई। फिर कोशिश करें।',
  timeout: 'सर्वर ने जवाब देने में बहुत देर लगाई। फिर कोशिश करें।',
  unauthenticated: 'आगे बढ़ने के लिए साइन इन करें।',
  validation_failed: 'कुछ जानकारी सही नहीं भरी गई है।',

  address: {
    city_required: 'शहर भरना ज़रूरी है।',
    city_too_long: 'शहर के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    line1_required: 'पते की लाइन 1 भरना ज़रूरी है।',
    line1_too_long: 'पते की लाइन 1 में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    pin_code_invalid: 'PIN कोड 6 अंकों का होना चाहिए और 0 से शुरू नहीं हो सकता।',
    state_code_invalid: 'सही राज्य चुनें।',
  },

  adjustment: {
    batch_invalid: 'लाइन {{lineNumber}}: वह बैच इस प्रोडक्ट का नहीं है।',
    direction_invalid: 'लाइन {{number}}: कारण “{{describe}}” में स्टॉक सिर्फ़ {{direction}} जा सकता है।',
    lines_invalid: 'एडजस्टमेंट में 1–{{maxLines}} लाइनें होनी चाहिए।',
    location_invalid: 'लाइन {{lineNumber}}: इस ब्रांच की कोई चालू लोकेशन चुनें।',
    new_batch_out: 'लाइन {{lineNumber}}: नया बैच सिर्फ़ जोड़ा जा सकता है, घटाया नहीं।',
    not_found: 'एडजस्टमेंट नहीं मिला।',
    not_pending: 'यह एडजस्टमेंट पहले से {{status}} है।',
    notes_required: "कारण 'अन्य' हो तो नोट में लिखें कि एडजस्टमेंट क्यों किया।",
    product_not_found: 'लाइन {{lineNumber}}: प्रोडक्ट नहीं मिला।',
    quantity_invalid: 'लाइन {{number}}: मात्रा भरें, जो शून्य न हो (दशमलव के बाद ज़्यादा से ज़्यादा 3 अंक)।',
    reason_invalid: 'कारण चुनें।',
    reject_reason_required: 'नामंज़ूर करने का कारण लिखना ज़रूरी है।',
    reject_reason_too_long: 'नामंज़ूर करने के कारण में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    self_approval:
      'जिसने यह एडजस्टमेंट भेजा है, उसके अलावा किसी और को इसे मंज़ूर करना होगा। (जिस दुकान में एक ही फ़ार्मासिस्ट है, वह बिज़नेस सेटिंग में ख़ुद मंज़ूर करना चालू कर सकती है।)',
  },

  analytics: {
    range_incomplete: 'शुरू और आख़िर की दोनों तारीख़ें भरें, या दोनों ख़ाली छोड़ें।',
    range_invalid: 'आख़िर की तारीख़ शुरू की तारीख़ से पहले की नहीं हो सकती।',
    range_too_long: 'एक बार में ज़्यादा से ज़्यादा {{maxRangeDays}} दिन रीफ़्रेश करें।',
  },

  assistant: {
    answer_cut_off: 'जवाब बहुत लंबा था और बीच में कट गया। छोटा सवाल पूछें, किसी एक अवधि या एक विषय के बारे में।',
    argument_invalid: 'सवाल में कोई तारीख़ छूट गई है या गलत तरह से लिखी है।',
    declined: 'AI सेवा ने इसका जवाब देने से मना कर दिया। इस फ़ार्मेसी की बिक्री, स्टॉक, ख़रीद या GST के आँकड़ों के बारे में पूछें।',
    no_registration: 'यह ब्रांच अभी किसी GST रजिस्ट्रेशन से नहीं जुड़ी है (बिज़नेस सेटअप)।',
    not_configured: 'इस सर्वर पर असिस्टेंट सेट नहीं है।',
    quota_exceeded: 'असिस्टेंट से सवाल पूछने की सीमा पूरी हो गई है। बाद में फिर कोशिश करें।',
    step_limit: 'इस सवाल में बहुत सारे काम थे। छोटा सवाल पूछें, किसी एक अवधि या एक विषय के बारे में।',
    unavailable: 'असिस्टेंट से अभी कनेक्शन नहीं हो रहा। कुछ मिनट बाद फिर कोशिश करें।',
  },

  auth: {
    account_locked: 'साइन इन की बहुत सारी गलत कोशिशें हुई हैं। बाद में फिर कोशिश करें या मैनेजर से नया पासवर्ड बनवाएँ।',
    branch_header_invalid: 'X-Branch-Id हेडर में ब्रांच की आईडी होनी चाहिए।',
    branch_unavailable: 'आपको इस ब्रांच की परमिशन नहीं है।',
    current_password_incorrect: 'मौजूदा पासवर्ड गलत है।',
    current_password_required: 'इसे बदलने के लिए अपना पासवर्ड डालें।',
    forbidden: 'आपको यह करने की परमिशन नहीं है।',
    invalid_credentials: 'यूज़रनेम या पासवर्ड गलत है।',
    invalid_refresh_token: 'आपके सेशन का समय ख़त्म हो गया है। फिर से साइन इन करें।',
    org_wide_required: 'यह सिर्फ़ वे एडमिन कर सकते हैं जो पूरा बिज़नेस सँभालते हैं।',
    password_change_required: 'आगे बढ़ने से पहले टेम्परेरी पासवर्ड बदलें।',
    password_policy: 'यह पासवर्ड नियमों के हिसाब से नहीं है।',
    permission_denied: 'आपको यह करने की परमिशन नहीं है।',
    pharmacy_blocked: 'Tarvelo के एडमिन ने आपकी फ़ार्मेसी को रोक दिया है। {{message}}',
    refresh_in_progress: 'यह सेशन पहले से रीफ़्रेश हो रहा है। फिर कोशिश करें।',
    refresh_token_reused: 'सुरक्षा के लिए यह सेशन बंद कर दिया गया है। फिर से साइन इन करें।',
    unauthenticated: 'आपके सेशन का समय ख़त्म हो गया है। फिर से साइन इन करें।',
  },

  barcode: {
    duplicate: 'बारकोड {{barcodeCode}} इस प्रोडक्ट पर पहले से है।',
    gtin_check_digit: 'बारकोड का आख़िरी जाँच अंक मेल नहीं खाता — फिर से स्कैन करें या टाइपिंग की गलती देखें।',
    gtin_format: 'दवा कंपनी के बारकोड 8, 12, 13 या 14 अंकों के होते हैं।',
    image_invalid: 'यह फ़ोटो सही JPEG या PNG फ़ाइल नहीं है।',
    image_too_large: 'फ़ोटो बहुत बड़ी है।',
    internal_format: 'अपने लेबल में 3–32 अक्षर, अंक या डैश होते हैं।',
    kind_invalid: 'चुनें कि कैसा बारकोड है।',
    not_found: 'बारकोड नहीं मिला।',
    taken: 'बारकोड {{code}} पहले से {{owner}} पर लगा है। एक बारकोड सिर्फ़ एक प्रोडक्ट और एक पैक का हो सकता है।',
  },

  batch: {
    dates_invalid: 'बनने की तारीख़ एक्सपायरी की तारीख़ से पहले की होनी चाहिए।',
    mrp_invalid: 'MRP ₹0 से ज़्यादा होनी चाहिए, रुपये और पैसे में।',
    mrp_mismatch: 'बैच {{number}} पहले से MRP ₹{{mrp}} पर किसी दूसरे पैक या दाम के लिए दर्ज है। पैक देखकर एंट्री ठीक करें।',
    mrp_pack_invalid: 'MRP इसी प्रोडक्ट के किसी पैक की होनी चाहिए।',
    near_expiry: 'बैच {{batch}} की एक्सपायरी {{expiry}}',
    number_invalid: 'बैच नंबर: 1–{{numberMaxLength}} अक्षर, अंक, - / या . जैसे पैक पर छपे हैं।',
  },

  bootstrap: {
    already_done: 'इस सिस्टम में यूज़र पहले से हैं। पहली बार का सेटअप सिर्फ़ नए सिस्टम पर चलता है।',
  },

  branch: {
    code_invalid: 'ब्रांच कोड में 1–10 अक्षर या अंक होने चाहिए।',
    code_taken: 'ब्रांच कोड {{code}} पहले से किसी और ब्रांच का है।',
    last_active: 'कम से कम एक ब्रांच चालू रहनी चाहिए।',
    name_required: 'ब्रांच का नाम भरना ज़रूरी है।',
    name_too_long: 'ब्रांच के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    not_found: 'ब्रांच नहीं मिली।',
    organization_required: 'ब्रांच किसी बिज़नेस की होनी चाहिए।',
    outside_scope: 'यह ब्रांच आपके ज़िम्मे नहीं है।',
    phone_invalid: '10 से 15 अंकों का फ़ोन नंबर डालें, जैसे 98200 12345।',
    registration_cancelled: 'वह GST रजिस्ट्रेशन रद्द है।',
    registration_not_found: 'GST रजिस्ट्रेशन नहीं मिला।',
    registration_state_mismatch:
      'राज्य {{stateCode}} की ब्रांच में सिर्फ़ उसी राज्य का GST रजिस्ट्रेशन लग सकता है (यह {{stateCode2}} का है)।',
    required: 'ब्रांच चुनें।',
    state_code_invalid: 'GST का सही राज्य कोड चुनें, जैसे महाराष्ट्र के लिए 27।',
    state_locked_by_registration: 'ब्रांच का राज्य बदलने से पहले उससे जुड़ा GST रजिस्ट्रेशन हटाएँ।',
  },

  catalog_import: {
    file_name_required: 'फ़ाइल का नाम भरना ज़रूरी है।',
    file_name_too_long: 'फ़ाइल के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    source_required: 'यह डेटा कहाँ से है, यह भरना ज़रूरी है।',
    source_too_long: '“डेटा कहाँ से है” में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
  },

  collection: {
    already_cancelled: 'ग्राहक से मिला यह पेमेंट पहले से रद्द है।',
    amount_invalid: 'मिली हुई रकम रुपये और पैसे में भरें।',
    date_future: 'पेमेंट मिलने की तारीख़ आज के बाद की नहीं हो सकती।',
    exceeds_balance:
      '₹{{requestAmount}}, {{customerName}} के बकाया ₹{{max}} से ज़्यादा है। ऊपर की रकम एडवांस में रखनी हो तो पुष्टि करें।',
    method_inactive: '{{methodName}} बंद है।',
    method_invalid: 'यहाँ सिर्फ़ मिला हुआ पैसा लिखा जाता है, नया उधार नहीं।',
    not_found: 'ग्राहक से मिले इस पेमेंट का रिकॉर्ड नहीं मिला।',
    reason_required: 'कारण भरना ज़रूरी है।',
    reason_too_long: 'कारण में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    reference_required: 'पेमेंट के इस तरीके के लिए रेफ़रेंस (UTR या चेक नंबर) भरें।',
  },

  composition: {
    dosage_form_required: 'कंपोज़िशन की पुष्टि करने से पहले प्रोडक्ट में दवा का रूप भरें।',
    duplicate_ingredient: 'हर साल्ट एक ही बार लिखें।',
    ingredient_inactive: 'लाइन {{n}}: {{ingredientName}} बंद है।',
    ingredients_invalid: 'कंपोज़िशन में 1 से {{maxIngredients}} साल्ट होते हैं।',
    not_found: 'इस प्रोडक्ट की पुष्टि की हुई कंपोज़िशन नहीं है।',
    per_invalid:
      "{{label}}: 'प्रति' की मात्रा (0 से ज़्यादा, दशमलव के बाद ज़्यादा से ज़्यादा 3 अंक) और उसकी यूनिट दोनों भरें, या दोनों छोड़ दें (प्रति टैबलेट, कैप्सूल …)।",
    percent_invalid: "{{label}}: प्रतिशत ज़्यादा से ज़्यादा 100 होता है और उसके साथ 'प्रति' की मात्रा नहीं होती।",
    product_mismatch: 'वह कंपोज़िशन किसी दूसरे प्रोडक्ट की है।',
    release_type_invalid: 'रिलीज़ टाइप सही नहीं है।',
    strength_invalid: '{{label}}: दवा की स्ट्रेंथ 0 से ज़्यादा होनी चाहिए, दशमलव के बाद ज़्यादा से ज़्यादा 4 अंक।',
    unit_invalid: '{{label}}: यूनिट सही नहीं है।',
    version_required: 'जिस कंपोज़िशन को बदल रहे हैं, उसका वर्शन भेजें।',
  },

  count: {
    already_open: '{{locationName}} में गिनती पहले से चल रही है। पहले उसे पूरा करें या रद्द करें।',
    batch_invalid: 'वह बैच इस प्रोडक्ट का नहीं है।',
    incomplete: '{{uncounted}} बैच की गिनती बाकी है। जो बैच न मिले, उसके लिए 0 भरें।',
    location_invalid: 'इस ब्रांच की कोई चालू लोकेशन चुनें।',
    not_found: 'स्टॉक की यह गिनती नहीं मिली।',
    not_open: 'यह गिनती {{status}} है।',
    quantity_invalid: 'गिनी हुई मात्रा 0 या उससे ज़्यादा होनी चाहिए (दशमलव के बाद ज़्यादा से ज़्यादा 3 अंक)।',
  },

  counter: {
    branch_not_found: 'ब्रांच नहीं मिली।',
    name_required: 'काउंटर का नाम भरना ज़रूरी है।',
    name_taken: 'इस ब्रांच में इस नाम का चालू काउंटर पहले से है।',
    name_too_long: 'काउंटर के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    not_found: 'काउंटर नहीं मिला।',
  },

  customer: {
    address_required: 'बिज़नेस वाले ग्राहक के बिल पर उसका पता होना ज़रूरी है।',
    address_state_mismatch: 'पता ग्राहक के राज्य का ही होना चाहिए।',
    credit_limit_forbidden:
      'उधार की सीमा ज़्यादा से ज़्यादा {{highest}} हो सकती है। इसे वही बढ़ा सकते हैं जिन्हें ज़्यादा उधार देने की परमिशन है।',
    credit_limit_invalid: 'उधार की सीमा 0 या उससे ज़्यादा होनी चाहिए, रुपये और पैसे में।',
    email_invalid: 'सही ईमेल पता डालें।',
    gstin_invalid: 'GSTIN सही नहीं है। टाइपिंग की गलती देखें।',
    gstin_taken: "GSTIN {{gstin}} पहले से ग्राहक '{{other}}' का है।",
    mobile_invalid: '6, 7, 8 या 9 से शुरू होने वाला मोबाइल नंबर डालें, 10 अंकों का, जैसे 98200 12345।',
    name_required: 'ग्राहक का नाम भरना ज़रूरी है।',
    name_too_long: 'ग्राहक के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    not_found: 'ग्राहक नहीं मिला।',
    state_invalid: 'सही राज्य चुनें।',
    state_mismatch: 'यह GSTIN राज्य {{gstinState}} का है; ग्राहक का राज्य भी वही होना चाहिए।',
  },

  customer_insights: {
    disabled:
      'डेटा की सुरक्षा की जाँच पूरी होने तक इस बिज़नेस में ग्राहकों की जानकारी बंद है। मालिक इसे बिज़नेस सेटिंग में चालू कर सकते हैं।',
    insufficient_data:
      'ग्राहकों के ग्रुप बनाने के लिए इस अवधि में ख़रीदने वाले कम से कम {{minCustomers}} ग्राहक चाहिए; अभी {{customersCount}} हैं।',
  },

  customer_ledger: {
    amount_invalid: 'ग्राहक के खाते की एंट्री में रकम चाहिए, रुपये और पैसे में।',
    direction_invalid: '{{type}} की एंट्री खाते में इस तरफ़ नहीं हो सकती।',
    opening_date_future: 'शुरुआती बकाया की तारीख़ आज के बाद की नहीं हो सकती।',
    opening_exists: '{{customerName}} का शुरुआती बकाया पहले से दर्ज है।',
  },

  document: {
    chunker_version_required: 'चंकर का वर्शन भरना ज़रूरी है।',
    chunker_version_too_long: 'चंकर के वर्शन में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    content_required: 'डॉक्यूमेंट में कुछ लिखा नहीं है।',
    content_too_long: 'एक डॉक्यूमेंट में ज़्यादा से ज़्यादा {{contentMaxLength}} अक्षर आ सकते हैं। इसे कई डॉक्यूमेंट में बाँट दें।',
    format_invalid: 'डॉक्यूमेंट का फ़ॉर्मैट सही नहीं है।',
    kind_invalid: 'चुनें कि कैसा डॉक्यूमेंट है।',
    limit_invalid: '1 से {{maxSearchResults}} तक हिस्से माँगें।',
    passage_invalid: 'हिस्सा {{ordinal}} ख़ाली है या {{passageMaxLength}} अक्षरों से लंबा है।',
    query_invalid: 'खोजने के लिए 1 से {{queryMaxLength}} अक्षर लिखें।',
    title_required: 'नाम भरना ज़रूरी है।',
    title_too_long: 'नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    too_many_passages: 'इस डॉक्यूमेंट के {{maxPassages}} से ज़्यादा हिस्से बनेंगे। इसे कई डॉक्यूमेंट में बाँट दें।',
  },

  document_numbering: {
    already_active: 'इस ब्रांच में इस तरह के डॉक्यूमेंट के नंबर पहले से चालू हैं। पहले उन्हें बंद करें।',
    already_retired: 'ये नंबर पहले से बंद हैं।',
    branch_code_too_long: 'ब्रांच कोड {{branchCode}} इतना लंबा है कि स्टैंडर्ड नंबर 16 अक्षरों में नहीं आएँगे। नंबर ख़ुद सेट करें।',
    exhausted:
      '{{prefixTemplate}} वाले {{maxNumberLength}} अक्षरों के नंबर ख़त्म हो गए हैं। छोटे प्रीफ़िक्स के साथ नए नंबर सेट करें।',
    not_configured:
      'ब्रांच {{branchCode}} में इसके नंबर सेट नहीं हैं: {{describe}}। एडमिन इन्हें बिज़नेस सेटअप → डॉक्यूमेंट नंबर में जोड़ सकते हैं।',
    not_found: 'डॉक्यूमेंट नंबर की यह सेटिंग नहीं मिली।',
    pad_width_invalid: 'नंबर की लंबाई 1 से 9 अंकों की होनी चाहिए।',
    prefix_clash: 'यह प्रीफ़िक्स पहले से दूसरे नंबरों में लग रहा है। कोई और प्रीफ़िक्स चुनें।',
    prefix_invalid: "प्रीफ़िक्स में अक्षर, अंक, '/' और '-' हो सकते हैं, साथ में {BRANCH}, {FY} या {FYSHORT}।",
    too_long:
      '{{sample}} जैसे नंबर में {{sampleLength}} अक्षर हैं; सीमा {{maxNumberLength}} है। प्रीफ़िक्स या नंबर की लंबाई घटाएँ।',
    type_invalid: 'इस तरह का डॉक्यूमेंट नहीं चुना जा सकता।',
  },

  fefo: {
    product_required: 'प्रोडक्ट चुनें।',
    quantity_invalid: '0 से ज़्यादा मात्रा भरें।',
  },

  financial_year: {
    already_closed: 'यह वित्त वर्ष पहले से बंद है।',
    already_open: 'यह वित्त वर्ष पहले से खुला है।',
    closed: 'वित्त वर्ष {{yearCode}} बंद है। उसकी तारीख़ का नया डॉक्यूमेंट नहीं बन सकता।',
    out_of_range: 'वह वित्त वर्ष बदला नहीं जा सकता।',
  },

  forecast: {
    days_invalid: 'अनुमान 1 से {{maxDays}} दिन तक का लगाएँ।',
  },

  gst_calculation: {
    discount_exceeds_line: 'लाइन {{index}}: छूट लाइन की कीमत ({{gross}}) से ज़्यादा है।',
    discount_invalid: 'लाइन {{index}}: छूट 0 या उससे ज़्यादा होनी चाहिए, रुपये और पैसे में।',
    discount_percent_invalid: 'छूट 0–100% होनी चाहिए।',
    no_lines: 'बिल में कम से कम एक लाइन होनी चाहिए।',
    price_invalid: 'लाइन {{index}}: दाम 0 या उससे ज़्यादा होना चाहिए, दशमलव के बाद ज़्यादा से ज़्यादा 4 अंक।',
    quantity_invalid: 'लाइन {{index}}: मात्रा 0 से ज़्यादा होनी चाहिए, दशमलव के बाद ज़्यादा से ज़्यादा 3 अंक।',
    rate_invalid: 'लाइन {{index}}: रेट “GST कैसे लगेगा” से मेल नहीं खाता।',
    rounding_invalid: 'राउंड करने का तरीका सही नहीं है।',
    supply_type_invalid: 'चुनें कि सप्लाई राज्य के अंदर है या दूसरे राज्य में।',
    treatment_invalid: 'लाइन {{index}}: “GST कैसे लगेगा” सही नहीं भरा।',
  },

  gst_rate: {
    no_rule_for_date:
      'HSN {{decisiveCode}} के रेट दर्ज हैं, पर {{date}} के लिए कोई रेट नहीं है। एडमिन को उस समय का रेट जोड़ना होगा।',
    not_found: 'HSN {{code}} या उसके ऊपर की किसी हेडिंग का GST रेट दर्ज नहीं है। एडमिन को जाँचा हुआ रेट जोड़ना होगा।',
  },

  gst_rate_rule: {
    cess_invalid: 'सेस 0–{{maxCessPercent}}% होना चाहिए (दशमलव के बाद ज़्यादा से ज़्यादा तीन अंक)।',
    effective_from_invalid: 'रेट 1 जुलाई 2017 से पहले शुरू नहीं हो सकता; GST उसी दिन शुरू हुआ था।',
    effective_to_invalid: 'आख़िर की तारीख़ शुरू की तारीख़ से पहले की नहीं हो सकती।',
    not_found: 'GST रेट का यह नियम नहीं मिला।',
    overlap: 'यह रेट पहले से लागू रेट ({{describe}}) से टकराता है। पहले उस रेट की आख़िर की तारीख़ भरें।',
    rate_invalid: 'टैक्स वाला रेट 0% से ज़्यादा और 100% तक होना चाहिए (दशमलव के बाद ज़्यादा से ज़्यादा तीन अंक)।',
    rate_not_applicable: 'टैक्स से छूट, शून्य रेट और GST से बाहर की सप्लाई पर रेट या सेस नहीं लगता।',
    source_reference_required: 'सरकारी अधिसूचना भरना ज़रूरी है।',
    source_reference_too_long: 'सरकारी अधिसूचना में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    treatment_invalid: 'टैक्स वाली, टैक्स से छूट, शून्य रेट या GST से बाहर में से चुनें।',
    verified_by_required: 'जाँचने वाले का नाम भरना ज़रूरी है।',
    verified_by_too_long: 'जाँचने वाले के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    verified_on_invalid: 'जाँच की तारीख़ बीते हुए दिन की होनी चाहिए।',
  },

  gst_registration: {
    already_cancelled: 'यह रजिस्ट्रेशन पहले से रद्द है।',
    cancel_before_start: 'रद्द करने की तारीख़ रजिस्ट्रेशन लागू होने की तारीख़ के बाद की होनी चाहिए।',
    gstin_invalid: 'GSTIN सही नहीं है। टाइपिंग की गलती देखें।',
    gstin_taken: 'यह GSTIN पहले से दर्ज है।',
    in_use: 'कुछ ब्रांच अभी इसी रजिस्ट्रेशन से जुड़ी हैं। पहले उन्हें दूसरे रजिस्ट्रेशन से जोड़ें।',
    legal_name_required: 'कानूनी नाम भरना ज़रूरी है।',
    legal_name_too_long: 'कानूनी नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    not_found: 'GST रजिस्ट्रेशन नहीं मिला।',
    pan_mismatch: 'यह GSTIN PAN {{panOf}} का है, आपके बिज़नेस के PAN {{pan2}} का नहीं।',
    state_has_active: '{{stateName}} का एक रजिस्ट्रेशन पहले से चालू है। पहले उसे रद्द करें।',
    state_retired: 'इस GSTIN का राज्य कोड अब जारी नहीं होता।',
  },

  gst_report: {
    month_future: 'वह महीना अभी शुरू नहीं हुआ है।',
    section_invalid: 'सेक्शन इनमें से एक होना चाहिए: b2b, b2cl, b2cs, cdnr, cdnur, exempt, hsn, docs।',
  },

  hsn_code: {
    code_invalid: 'HSN कोड 2, 4, 6 या 8 अंकों का होना चाहिए।',
    description_required: 'विवरण भरना ज़रूरी है।',
    description_too_long: 'विवरण में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    exists: 'HSN {{hsnCode}} पहले से सूची में है।',
    not_found: 'HSN कोड नहीं मिला।',
  },

  idempotency: {
    in_progress: 'यही रिक्वेस्ट अभी पूरी हो रही है। थोड़ी देर में फिर कोशिश करें।',
    key_invalid: "Idempotency-Key में 8–100 अक्षर, अंक, '-' या '_' होने चाहिए।",
    key_required: 'Idempotency-Key हेडर भेजें (हर काम के लिए नया UUID)।',
    key_reused: 'यह Idempotency-Key किसी दूसरी रिक्वेस्ट में लग चुकी है। नई भेजें।',
  },

  import: {
    addresses_in_notes: 'अधूरे पते नोट में रखे गए ({{count}}): पते में गली, शहर और PIN कोड ज़रूरी हैं।',
    balance_left_out: '{{name}} पहले से लिस्ट में है, इसलिए बकाया {{balance}} नहीं लिया गया।',
    balances_forbidden:
      'बकाया नहीं लिया गया ({{count}}): आपको बकाया भरने की परमिशन नहीं है। बकाया भी लाना हो, तो यह लिस्ट मालिक से इंपोर्ट करवाएँ।',
    expiry_day:
      'एक्सपायरी {{taken}} मानी गई। बिल से मिला लें: स्प्रेडशीट “Dec-28” को इसी साल का 28 दिसंबर बना देती है।',
    gst_differs: 'बिल में {{printed}}% GST लगा है, आपकी टैक्स की सूची में {{ours}}% है। सूची वाला रेट गिना जाएगा।',
    gst_unregistered:
      '{{supplierName}} का GSTIN नहीं है, इसलिए बिल में लगा {{printed}}% GST नहीं गिना जाएगा। पहले सप्लायर में GSTIN जोड़ें।',
    half_rate: '{{half}}% अक्सर सिर्फ़ केंद्र का आधा हिस्सा होता है। ऐसा हो तो {{whole}}% भरें, CGST और SGST मिलाकर।',
    known_as: '{{name}} वाली लाइन छोड़ दी गई: इसी GSTIN पर {{other}} पहले से लिस्ट में है।',
    limits_forbidden:
      'आम सीमा से ज़्यादा उधार की सीमाएँ नहीं ली गईं ({{count}})। उन्हें वही भर सकते हैं जिन्हें ज़्यादा उधार देने की परमिशन है।',
    phones_in_notes: 'जो नंबर मोबाइल के नहीं हैं और दूसरे नंबर नोट में रखे गए ({{count}})।',
    photo_no_table: 'फ़ोटो में आइटम की सूची नहीं पढ़ी जा सकी। अच्छी रोशनी में फिर से लें, पूरी टेबल दिखे।',
    schedule_by_law: 'कानून के हिसाब से यह {{schedule}} है: सिर्फ़ पर्ची पर बिकेगी।',
    state_assumed:
      'जिन सप्लायरों का GSTIN और राज्य नहीं लिखा है, वे {{state}} के माने गए, जहाँ आपकी ब्रांच है ({{count}})।',
    workbook_unreadable: 'यह Excel फ़ाइल नहीं पढ़ी जा सकी। इसे फिर से .xlsx या CSV में सेव करें।',
  },

  ingredient: {
    alias_required: 'दूसरा नाम भरना ज़रूरी है।',
    alias_too_long: 'दूसरे नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    aliases_too_many: 'एक साल्ट की ज़्यादा से ज़्यादा {{maxAliases}} दूसरी स्पेलिंग हो सकती हैं।',
    name_required: 'साल्ट का नाम भरना ज़रूरी है।',
    name_taken: "'{{spelling}}' पहले से साल्ट {{clashName}} का नाम या स्पेलिंग है।",
    name_too_long: 'साल्ट के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    not_found: 'साल्ट नहीं मिला।',
  },

  label: {
    image_invalid: 'फ़ोटो सही नहीं है। JPEG या PNG फ़ोटो भेजें।',
    image_too_large: 'फ़ोटो ज़्यादा से ज़्यादा {{maxBytes}} की हो सकती है।',
  },

  location: {
    code_invalid: 'लोकेशन कोड में 1–{{codeMaxLength}} अक्षर, अंक, डैश या स्लैश होते हैं।',
    code_taken: 'लोकेशन कोड {{code}} इस ब्रांच में पहले से लगा है।',
    cycle: 'लोकेशन को उसी के अंदर या उसके अंदर की किसी लोकेशन में नहीं रखा जा सकता।',
    default_receiving: 'पहले माल लेने के लिए कोई दूसरी लोकेशन चुनें।',
    has_children: 'पहले इसके अंदर की लोकेशन बंद करें या कहीं और रखें।',
    has_stock: 'पहले इस लोकेशन का स्टॉक कहीं और रखें या एडजस्ट करें।',
    inactive: 'यहाँ माल लेने से पहले लोकेशन चालू करें।',
    kind_invalid: 'चुनें कि यह किस तरह की लोकेशन है।',
    name_required: 'लोकेशन का नाम भरना ज़रूरी है।',
    name_taken: "उसी जगह पर '{{locationName}}' पहले से है।",
    name_too_long: 'लोकेशन के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    not_found: 'लोकेशन नहीं मिली।',
    parent_inactive: 'इसे जिस लोकेशन के अंदर रखना है, वह चालू नहीं है।',
    parent_not_found: 'इसे जिस लोकेशन के अंदर रखना है, वह इस ब्रांच में नहीं है।',
    parent_other_branch: 'लोकेशन सिर्फ़ उसी ब्रांच की किसी लोकेशन के अंदर रह सकती है।',
    too_deep: 'लोकेशन के अंदर लोकेशन ज़्यादा से ज़्यादा {{maxDepth}} स्तर तक हो सकती हैं।',
  },

  manufacturer: {
    inactive: 'वह कंपनी बंद है। पहले उसे फिर चालू करें या कोई और चुनें।',
    name_required: 'कंपनी का नाम भरना ज़रूरी है।',
    name_taken: 'इस नाम की कंपनी पहले से है।',
    name_too_long: 'कंपनी के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    not_found: 'कंपनी नहीं मिली।',
  },

  narrative: {
    language_invalid: 'भाषा चुनें: en या hi।',
  },

  notification: {
    not_found: 'सूचना नहीं मिली।',
  },

  organization: {
    email_invalid: 'सही ईमेल पता डालें।',
    legal_name_required: 'कानूनी नाम भरना ज़रूरी है।',
    legal_name_too_long: 'कानूनी नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    not_found: 'बिज़नेस नहीं मिला।',
    pan_invalid: 'PAN में 5 अक्षर, 4 अंक और 1 अक्षर होना चाहिए, जैसे ABCDE1234F।',
    pan_taken: 'इस PAN का बिज़नेस पहले से है।',
    phone_invalid: '10 से 15 अंकों का फ़ोन नंबर डालें, जैसे 98200 12345।',
    turnover_band_invalid: 'टर्नओवर की सीमा चुनें।',
  },

  payment_method: {
    credit_exists: 'उधार का एक तरीका पहले से चालू है।',
    credit_sales_disabled: 'पहले बिज़नेस सेटिंग में उधार पर बिक्री चालू करें।',
    kind_invalid: 'चुनें कि कैसा पेमेंट है।',
    last_active: 'पेमेंट का कम से कम एक तरीका चालू रहना चाहिए।',
    name_required: 'नाम भरना ज़रूरी है।',
    name_taken: 'इस नाम का पेमेंट का तरीका पहले से है।',
    name_too_long: 'नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    not_found: 'पेमेंट का यह तरीका नहीं मिला।',
    sort_order_invalid: 'क्रम 0 से 999 तक होना चाहिए।',
  },

  platform: {
    admin_not_found: '{{username}} नाम का कोई प्लेटफ़ॉर्म एडमिन नहीं है।',
    not_migrated: "प्लेटफ़ॉर्म अभी सेट नहीं है। पहले 'migrate' चलाएँ।",
  },

  prescription: {
    ai_images_not_supported: 'AI सेवा ({{provider}}) फ़ोटो पढ़ने के लिए सेट नहीं है।',
    ai_limit_reached: 'AI से पर्ची पढ़ने की सीमा पूरी हो गई है। पर्ची इसी डिवाइस पर पढ़ें।',
    ai_not_configured: 'इस सर्वर पर कोई AI सेवा सेट नहीं है। पर्ची इसी डिवाइस पर पढ़ें।',
    ai_not_supported: 'AI सेवा ({{provider}}) तय ढाँचे में जवाब देने के लिए सेट नहीं है।',
    ai_unavailable: 'AI सेवा फ़ोटो नहीं पढ़ सकी ({{status}})। पर्ची इसी डिवाइस पर पढ़ें।',
    consent_required: 'पर्ची की फ़ोटो AI सेवा को भेजने से पहले मरीज़ से पूछें और उनकी सहमति दर्ज करें।',
    image_invalid: 'इस तरह की फ़ोटो नहीं पढ़ी जा सकती। JPEG या PNG फ़ोटो भेजें।',
    image_reading_disabled: 'इस ब्रांच में AI सेवा से पर्ची की फ़ोटो पढ़ना बंद है। पर्ची इसी डिवाइस पर पढ़ें।',
    image_too_large: 'फ़ोटो बहुत बड़ी है। छोटी फ़ोटो भेजें।',
    no_text:
      'इस फ़ोटो में कुछ लिखा नहीं मिला। छपी हुई पर्ची लें, उसे सीधा बिछाकर अच्छी रोशनी में रखें और पूरा पन्ना फ़ोटो में लें।',
    ocr_unavailable: 'इस सर्वर पर पर्ची की फ़ोटो पढ़ना अभी सेट नहीं है। अपने एडमिन से OCR मॉडल इंस्टॉल करने को कहें।',
    text_invalid: 'पर्ची में लिखी बात भेजें: 1–{{maxTextLength}} अक्षर।',
    unreadable: 'यह लिखावट पढ़ी नहीं जा सकी। फ़ोटो देखकर फिर कोशिश करें, या पर्ची ख़ुद भरें।',
  },

  print: {
    width_invalid: 'रसीद की चौड़ाई 32–80 अक्षर होनी चाहिए।',
  },

  printer_profile: {
    characters_per_line_invalid:
      'एक लाइन में {{minCharactersPerLine}} से {{maxCharactersPerLine}} अक्षर होने चाहिए (प्रिंटर की किताब देखें; 80 mm के प्रिंटर में आम तौर पर 42 या 48 आते हैं)।',
    inactive: 'मुख्य प्रिंटर बनाने से पहले इसे चालू करें।',
    kind_invalid: 'चुनें कि कैसा प्रिंटर है।',
    length_invalid: 'काग़ज़ की लंबाई 0 (लगातार रोल) या {{minLengthMm}}–{{maxLengthMm}} mm होनी चाहिए।',
    length_required: 'पन्ने वाले प्रिंटर के लिए काग़ज़ की लंबाई चाहिए (जैसे A4 के लिए 297 mm)।',
    margin_invalid: 'मार्जिन सही नहीं हैं। उन्हें छोटा करें।',
    name_required: 'नाम भरना ज़रूरी है।',
    name_taken: 'यहाँ इस नाम की प्रिंटर प्रोफ़ाइल पहले से है।',
    name_too_long: 'नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    not_found: 'प्रिंटर प्रोफ़ाइल नहीं मिली।',
    width_invalid:
      'काग़ज़ की चौड़ाई {{minWidthMm}}–{{maxWidthMm}} mm होनी चाहिए (दशमलव के बाद ज़्यादा से ज़्यादा एक अंक)।',
  },

  product: {
    base_unit_invalid: 'वह यूनिट चुनें जिसमें स्टॉक गिना जाता है।',
    default_discount_invalid: 'आम छूट 0–100% होनी चाहिए (दशमलव के बाद ज़्यादा से ज़्यादा दो अंक)।',
    default_pack_required: 'इस पैक को बंद करने से पहले किसी दूसरे पैक को मुख्य बनाएँ।',
    dosage_form_invalid: 'दवा का रूप सही नहीं है।',
    hsn_too_short:
      'बिल पर {{digits}} अंकों का HSN कोड छपता है (बिज़नेस सेटिंग), इसलिए {{code}} प्रोडक्ट का कोड नहीं हो सकता। पूरा कोड चुनें या ख़ाली छोड़ दें।',
    hsn_unknown: 'HSN {{code}} टैक्स की सूची में नहीं है। पहले उसे जाँचे हुए रेट के साथ जोड़ें।',
    inactive: '{{name}} बंद है।',
    name_required: 'प्रोडक्ट का नाम भरना ज़रूरी है।',
    name_too_long: 'प्रोडक्ट के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    not_found: 'प्रोडक्ट नहीं मिला।',
    pack_inactive: 'यह पैक बंद है और यहाँ नहीं लिया जा सकता।',
    pack_name_taken: 'इस प्रोडक्ट का इस नाम का पैक पहले से है।',
    prescription_required_for_schedule: 'शेड्यूल H, H1 और X की दवाओं के लिए पर्ची ज़रूरी है। “पर्ची ज़रूरी” चालू करें।',
    schedule_invalid: 'दवा का शेड्यूल सही नहीं है।',
    shelf_code_invalid: 'शेल्फ़ कोड में सिर्फ़ अक्षर, अंक, ख़ाली जगह, बिंदु, स्लैश और डैश हो सकते हैं, कुल 20 तक।',
    shelf_empty: 'शेल्फ़ {{from}} पर कोई प्रोडक्ट नहीं रखा है।',
    storage_invalid: 'दवा रखने का तरीका सही नहीं है।',
  },

  product_pack: {
    name_required: 'पैक का नाम भरना ज़रूरी है।',
    name_too_long: 'पैक के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    not_found: 'वह पैक इस प्रोडक्ट का नहीं है।',
    units_invalid: 'एक पैक में 1 से {{maxUnitsPerPack}} यूनिट होती हैं।',
  },

  purchase_calculation: {
    discount_exceeds_line: 'छूट लाइन की कीमत ({{gross}}) से ज़्यादा है।',
    negative: 'मात्रा, रेट और छूट शून्य से कम नहीं हो सकते।',
  },

  purchase_order: {
    cancel_invalid: 'सिर्फ़ वह ऑर्डर रद्द हो सकता है जिसका कोई माल नहीं आया; इसे रद्द करने की जगह बंद करें।',
    close_invalid: 'सिर्फ़ वह ऑर्डर बंद हो सकता है जिसका कुछ माल आ चुका है; जिसका कोई माल नहीं आया उसे रद्द करें।',
    duplicate_product: 'हर प्रोडक्ट एक ही लाइन में रखें।',
    header_fixed: 'ब्रांच और सप्लायर नहीं बदल सकते; यह ड्राफ़्ट रद्द करके नया शुरू करें।',
    lines_invalid: 'ऑर्डर में 1–{{maxLines}} लाइनें होनी चाहिए।',
    not_found: 'ख़रीद का ऑर्डर नहीं मिला।',
    not_open: 'ऑर्डर {{number}} पर माल नहीं लिया जा सकता ({{status}})।',
    pack_invalid: 'लाइन {{n}}: {{productName}} का कोई पैक चुनें।',
    product_inactive: 'लाइन {{n}}: {{productName}} बंद है।',
    product_not_found: 'लाइन {{n}}: प्रोडक्ट नहीं मिला।',
    quantity_invalid: 'लाइन {{number}}: भरें कि कितने पैक मँगाने हैं।',
    rate_invalid: 'लाइन {{number}}: एक पैक का रेट 0 या उससे ज़्यादा होना चाहिए (दशमलव के बाद ज़्यादा से ज़्यादा 4 अंक)।',
    status_invalid: 'यह ऑर्डर “{{status}}” है, इसलिए अब {{action}} नहीं जा सकता।',
    supplier_inactive: '{{supplierName}} का खाता बंद है।',
  },

  purchase_return: {
    exceeds_received: 'लाइन {{lineNumber}}: आई हुई {{baseUnits}} यूनिट में से अब सिर्फ़ {{left}} लौटाई जा सकती हैं।',
    line_not_found: 'माल की एंट्री {{number}} में लाइन {{lineNumber}} नहीं है।',
    lines_invalid: 'वापसी में 1–{{maxLines}} लाइनें होनी चाहिए।',
    location_invalid: 'लौटाने वाला माल उसी ब्रांच की लोकेशन से लें जिसकी माल की एंट्री है।',
    not_found: 'सप्लायर को वापसी का यह रिकॉर्ड नहीं मिला।',
    notes_required: 'लिखें कि माल क्यों लौटाया जा रहा है।',
    quantity_invalid: 'लाइन {{lineNumber}}: भरें कि कितनी यूनिट लौटानी हैं।',
    reason_invalid: 'चुनें कि माल क्यों लौटाया जा रहा है।',
    receipt_not_posted: 'माल सिर्फ़ पक्की एंट्री से लौटाया जा सकता है।',
  },

  receipt: {
    batch_expired: 'माल की इस एंट्री का एक बैच एक्सपायर हो चुका है। पक्की करने से पहले उसे हटाएँ।',
    batch_repeated: '{{name}}: बैच {{batch}} लाइन {{line}} पर पहले से है।',
    discount_invalid: 'लाइन {{number}}: छूट 0 या उससे ज़्यादा होनी चाहिए, रुपये और पैसे में।',
    duplicate_invoice: 'इस सप्लायर का बिल {{supplierInvoiceNumber}} पहले से दर्ज है।',
    expiry_changed: '{{name}}: बैच {{batch}} की एक्सपायरी यहाँ {{now}} है, पहले {{before}} थी। पैक जाँचें।',
    gst_differs: '{{name}}: बिल में {{charged}} GST लगा है, आपकी टैक्स की सूची में {{ours}} है।',
    gst_invalid: 'लाइन {{number}}: GST रेट “GST कैसे लगेगा” से मेल नहीं खाता।',
    gst_required:
      'लाइन {{n}}: {{productName}} का जाँचा हुआ GST रेट टैक्स की सूची में नहीं है। सप्लायर ने जितना GST लगाया है, वह भरें।',
    gst_unregistered:
      'लाइन {{number}}: {{supplierName}} का GSTIN नहीं है, इसलिए GST नहीं लग सकता। सप्लायर में GSTIN जोड़ें, या लाइन से GST हटाएँ।',
    header_fixed: 'ब्रांच और सप्लायर नहीं बदल सकते; यह ड्राफ़्ट हटाकर नया शुरू करें।',
    invoice_date_future: 'सप्लायर के बिल की तारीख़ आज के बाद की नहीं हो सकती।',
    invoice_number_invalid: 'सप्लायर का बिल नंबर भरें (ज़्यादा से ज़्यादा {{invoiceNumberMaxLength}} अक्षर)।',
    invoice_total_invalid: 'सप्लायर के बिल की कुल रकम भरें, रुपये और पैसे में।',
    lines_invalid: 'माल की एंट्री में 1–{{maxLines}} लाइनें होनी चाहिए।',
    location_invalid: 'इस ब्रांच की कोई चालू लोकेशन चुनें।',
    location_required: 'इस ब्रांच में माल रखने के लिए एक लोकेशन बनाएँ।',
    mrp_changed: '{{name}}: एक यूनिट की MRP {{now}} है, पिछली बार {{before}} थी। पैक और MRP जाँचें।',
    mrp_invalid: 'लाइन {{number}}: पैक पर छपी MRP भरें।',
    mrp_pack_invalid: 'लाइन {{n}}: MRP इसी प्रोडक्ट के किसी पैक की होनी चाहिए।',
    near_expiry: '{{name}}: बैच {{batch}} की एक्सपायरी नज़दीक है ({{month}})।',
    not_draft: 'माल की यह एंट्री अब ड्राफ़्ट नहीं है और बदली नहीं जा सकती।',
    not_found: 'माल की एंट्री नहीं मिली।',
    order_invalid: 'यह ऑर्डर (ड्राफ़्ट) इस ब्रांच के लिए इस सप्लायर का बाकी ऑर्डर नहीं है।',
    pack_invalid: 'हर लाइन में वह पैक चुनें जो आया है।',
    product_not_found: 'लाइन {{n}}: प्रोडक्ट नहीं मिला।',
    quantity_invalid: 'लाइन {{number}}: भरें कि कितने पैक आए (दशमलव के बाद ज़्यादा से ज़्यादा 3 अंक)।',
    rate_above_mrp: '{{name}}: रेट {{rate}} MRP {{mrp}} से ज़्यादा है।',
    rate_invalid: 'लाइन {{number}}: एक पैक का रेट 0 या उससे ज़्यादा होना चाहिए (दशमलव के बाद ज़्यादा से ज़्यादा 4 अंक)।',
    supplier_inactive: '{{supplierName}} का खाता बंद है।',
    total_differs: 'लाइनों का जोड़ {{total}} है, बिल पर {{printed}} लिखा है।',
    warnings_unaccepted: 'माल की इस एंट्री की {{warningsCount}} चेतावनी देखें, फिर उन्हें मानकर पक्की करें।',
  },

  reorder: {
    minimum_invalid: 'मिनिमम स्टॉक 0 या उससे ज़्यादा होना चाहिए, सबसे छोटी यूनिट में।',
    not_found: 'प्रोडक्ट या ब्रांच नहीं मिली।',
    not_suggested:
      'लाइन {{n}}: इस ब्रांच में उस प्रोडक्ट को दोबारा मँगाने का सुझाव अभी नहीं है। उसे ख़रीद के ऑर्डर में ख़ुद जोड़ें।',
    quantity_invalid: 'दोबारा मँगाने की मात्रा 0 से ज़्यादा होनी चाहिए, सबसे छोटी यूनिट में।',
  },

  report: {
    period_invalid: 'सही अवधि चुनें, जो आज या आज से पहले ख़त्म होती हो।',
    period_too_long: 'ज़्यादा से ज़्यादा {{maxSummaryDays}} दिन की अवधि चुनें।',
  },

  retention: {
    busy: 'डेटा रखने का एक और काम चल रहा है; बाद में फिर कोशिश करें।',
    hold_not_found: 'कानूनी रोक नहीं मिली।',
    hold_reason: 'कारण लिखें (ज़्यादा से ज़्यादा {{reasonMaxLength}} अक्षर)।',
    hold_released: 'यह रोक पहले ही हटाई जा चुकी है।',
    hold_scope: 'वह वर्ग या टेबल चुनें जिस पर रोक लगानी है।',
    hold_system:
      'कानूनी समय की पुष्टि होने तक यह रोक कानूनन ज़रूरी डेटा को बचाकर रखती है; इसे यहाँ से हटाया नहीं जा सकता।',
    no_archive: 'इस रन का कोई आर्काइव नहीं है जिससे डेटा वापस लाया जाए।',
    policy_invalid:
      'डेटा {{minYears}}–{{maxYears}} साल रखा जा सकता है, एक बार में 10–50000 रिकॉर्ड, घंटा 0–23, कोशिशें 1–10, दोबारा कोशिश 1–10080 मिनट बाद, ख़ाली जगह 0–10000000 MB।',
    run_not_approvable: 'जो रन {{state}} है, उसे मंज़ूर नहीं किया जा सकता।',
    run_not_found: 'रिटेंशन रन नहीं मिला।',
    unknown_class: 'डेटा का वर्ग सही नहीं है।',
    unknown_table: 'यह टेबल नहीं है या आर्काइव नहीं होती।',
  },

  role: {
    discount_limit_invalid: 'छूट की सीमा 0–100% होनी चाहिए, दशमलव के बाद ज़्यादा से ज़्यादा दो अंक।',
    name_required: 'रोल का नाम भरना ज़रूरी है।',
    name_taken: 'इस नाम का रोल पहले से है।',
    name_too_long: 'रोल के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    not_found: 'रोल नहीं मिला।',
    org_wide_only: '{{roleName}} रोल सभी ब्रांच पर लागू होता है, एक ब्रांच तक सीमित नहीं हो सकता।',
    permission_unknown: "'{{unknown}}' नाम की कोई परमिशन नहीं है।",
    platform_permission_reserved: 'प्लेटफ़ॉर्म की परमिशन किसी रोल को नहीं दी जा सकती।',
    privilege_escalation: 'आप किसी रोल को अपने से ज़्यादा परमिशन नहीं दे सकते।',
    super_admin_readonly: 'सुपर एडमिन रोल के पास हमेशा सारी परमिशन रहती हैं।',
    system_admin_reserved: 'पूरे सिस्टम को चलाने की परमिशन सिर्फ़ सुपर एडमिन रोल को मिल सकती है।',
    system_role_readonly: 'पहले से बने रोल का नाम नहीं बदला जा सकता।',
  },

  sales: {
    already_cancelled: 'बिल {{number}} पहले से रद्द है।',
    batch_expired: 'लाइन {{line}}: बैच {{batch}} एक्सपायर हो चुका है और बेचा नहीं जा सकता।',
    batch_invalid: 'लाइन {{n}}: वह बैच {{productName}} का नहीं है।',
    branch_not_registered:
      '{{branchName}} आज लागू किसी GST रजिस्ट्रेशन से नहीं जुड़ी है। बिल बनाने से पहले बिज़नेस सेटअप में जोड़ें।',
    cancel_reason_required: 'कारण भरना ज़रूरी है।',
    cancel_reason_too_long: 'कारण में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    cancel_returned: 'बिल {{number}} का सारा सामान वापस आ चुका है; रद्द करने के लिए कुछ नहीं बचा।',
    cancel_too_late:
      'बिल {{number}} की तारीख़ {{invoiceDate}} है; सिर्फ़ आज के बिल रद्द हो सकते हैं। सामान को वापसी में लें।',
    credit_disabled: 'इस बिज़नेस में उधार पर बिक्री बंद है।',
    credit_limit_exceeded:
      '{{name}} को अब सिर्फ़ ₹{{available}} का उधार और मिल सकता है (सीमा ₹{{limit}}, बकाया ₹{{owing}})। यह बिल वही बना सकते हैं जिन्हें ज़्यादा उधार देने की परमिशन है।',
    credit_needs_customer: 'यह बिक्री खाते में लिखने के लिए ग्राहक चुनें।',
    customer_inactive: '{{name}} का खाता बंद है।',
    delivery_returned: 'बिल {{number}} का सारा सामान वापस आ चुका है; डिलीवरी के लिए कुछ नहीं बचा।',
    delivery_under_way:
      'बिल {{number}} पहले से डिलीवरी में है। दोबारा भेजना हो तो पहले “होम डिलीवरी” में वह डिलीवरी रद्द करें।',
    discount_above_limit:
      'लाइन {{line}}: {{discount}}% छूट आपकी {{limit}}% की सीमा से ज़्यादा है। उनसे कहें जो ज़्यादा छूट मंज़ूर कर सकते हैं।',
    discount_invalid: 'छूट 0–100% होनी चाहिए।',
    gst_rate_missing:
      'लाइन {{n}}: HSN {{hsn}} का जाँचा हुआ GST रेट नहीं है। एडमिन रेट जोड़ेंगे, तभी {{productName}} बेच सकते हैं।',
    hsn_missing: 'लाइन {{n}}: {{productName}} का HSN कोड नहीं है; बेचने से पहले प्रोडक्ट की जानकारी में भरें।',
    invoice_not_found: 'बिल नहीं मिला।',
    line_source_invalid: 'लाइन {{number}}: पुष्टि किसने की, यह सिर्फ़ बोलकर या पर्ची से जोड़ी लाइन में लिखा जाता है।',
    lines_invalid: 'बिल में 1–{{maxLines}} लाइनें होनी चाहिए।',
    loose_not_allowed: 'लाइन {{line}}: {{name}} सिर्फ़ पूरे पैक में बेच सकते हैं।',
    pack_invalid: 'लाइन {{n}}: {{productName}} का कोई पैक चुनें।',
    payment_invalid: 'हर पेमेंट में रकम चाहिए, रुपये और पैसे में।',
    payment_method_inactive: '{{methodName}} बंद है।',
    payment_reference_required: '{{method}} पेमेंट का रेफ़रेंस नंबर भरें।',
    payments_mismatch: 'पेमेंट का जोड़ ₹{{paid}} है; बिल ₹{{bill}} का है।',
    pharmacist_confirmation_required:
      'लाइन {{n}}: {{productName}} ({{scheduleName}}) इस तरह जोड़ी गई: {{sourceWords}}। फ़ार्मासिस्ट इसकी पुष्टि करें और बिल बनाएँ।',
    prescription_required: 'इस बिक्री में पर्ची वाली दवाएँ हैं: डॉक्टर और मरीज़ का नाम भरें।',
    product_inactive: 'लाइन {{line}}: {{name}} बंद है।',
    product_not_found: 'लाइन {{n}}: प्रोडक्ट नहीं मिला।',
    quantity_invalid: 'लाइन {{n}}: {{packName}} के पूरे पैक बेचें, या खुली यूनिट बेचें।',
    registration_required: 'शेड्यूल H1 / X की दवाओं के रजिस्टर के लिए डॉक्टर का रजिस्ट्रेशन नंबर चाहिए।',
    tendered_invalid: 'ग्राहक से मिला कैश, बिल में लिखी कैश की रकम से कम नहीं हो सकता।',
    total_changed:
      'बिल अब ₹{{now}} का है (पहले ₹{{was}} का था): स्टॉक या कोई रेट बदल गया है। बिल देखकर दोबारा पेमेंट लें।',
  },

  sales_return: {
    credit_needs_customer: 'रकम खाते में तभी डाली जा सकती है जब बिल पर ग्राहक हो।',
    duplicate_line: 'बिल की हर लाइन वापसी में एक ही बार रखें।',
    exceeds_sold: 'लाइन {{lineNumber}}: बिकी हुई {{baseUnits}} में से अब सिर्फ़ {{left}} वापस ली जा सकती हैं।',
    invoice_cancelled: 'बिल {{invoiceNumber}} रद्द है; इस पर कुछ वापस नहीं लिया जा सकता।',
    line_not_found: 'बिल {{number}} में लाइन {{lineNumber}} नहीं है।',
    lines_invalid: 'वापसी में 1–{{maxLines}} लाइनें होनी चाहिए।',
    not_found: 'वापसी का यह रिकॉर्ड नहीं मिला।',
    notes_required: 'लिखें कि सामान क्यों वापस आ रहा है।',
    payment_method_inactive: '{{methodName}} बंद है।',
    quantity_invalid: 'लाइन {{lineNumber}}: भरें कि कितना सामान वापस आ रहा है।',
    reason_invalid: 'चुनें कि सामान क्यों वापस आ रहा है।',
    refund_changed:
      'अब ₹{{refund}} लौटाने हैं (पहले ₹{{expectedRefund}} थे): इस बीच कुछ सामान वापस आया है। देखकर फिर कोशिश करें।',
    refund_invalid: 'हर रिफ़ंड में रकम चाहिए, रुपये और पैसे में।',
    refund_mismatch: 'रिफ़ंड का जोड़ ₹{{sum}} है; ₹{{refund}} लौटाने हैं।',
    refund_reference_required: '{{methodName}} रिफ़ंड का रेफ़रेंस नंबर भरें।',
  },

  settings: {
    credit_limit_invalid: 'उधार की आम सीमा ₹0 से ₹9,99,99,999.99 तक होनी चाहिए (दशमलव के बाद सिर्फ़ पैसे)।',
    einvoicing_confirmation_required:
      'लिखें कि आपके बिज़नेस पर ई-इनवॉइस लागू होने की पुष्टि किसने की (जैसे आपके GST सलाहकार का नाम और तारीख़)।',
    hsn_digits_invalid: 'बिल पर HSN के अंक 4, 6 या 8 होने चाहिए।',
    invoice_rounding_invalid: 'चुनें: सबसे पास के रुपये तक, नीचे के रुपये तक, या राउंड नहीं करना।',
    near_expiry_days_invalid: 'एक्सपायरी की चेतावनी 0–{{maxNearExpiryDays}} दिन पहले की होनी चाहिए।',
    reorder_lead_time_invalid: 'माल आने में आम तौर पर लगने वाला समय 0–{{maxReorderLeadTimeDays}} दिन होना चाहिए।',
    reorder_review_days_invalid: 'दो ऑर्डर के बीच 1–{{maxReorderReviewDays}} दिन होने चाहिए।',
  },

  signup: {
    code_expired: 'इस कोड का समय ख़त्म हो गया है। नया कोड मँगाएँ।',
    code_invalid: 'यह कोड सही नहीं है। ईमेल देखकर फिर कोशिश करें।',
    code_locked: 'बहुत बार गलत कोड डाला गया। नया कोड मँगाएँ।',
    code_too_soon: 'कोड अभी-अभी भेजा गया है। दूसरा मँगाने से पहले थोड़ा रुकें।',
    email_failed: 'ईमेल नहीं जा सका। एक मिनट में फिर कोशिश करें।',
    email_invalid: 'सही ईमेल पता डालें।',
    email_registered: 'इस ईमेल पते की Tarvelo में पहले से एक फ़ार्मेसी है। सीधे साइन इन करें।',
    token_invalid: 'इस साइन-अप का समय ख़त्म हो गया है या यह पूरा हो चुका है। फिर से शुरू करें।',
    unavailable: 'इस सर्वर पर साइन-अप नहीं हो सकता। अपनी फ़ार्मेसी सेट कराने के लिए Tarvelo से कहें।',
    update_app: 'साइन-अप पूरा करने के लिए Tarvelo ऐप अपडेट करें।',
  },

  statement: {
    range_invalid: 'शुरू की तारीख़ आख़िर की तारीख़ के बाद की नहीं हो सकती।',
  },

  stock: {
    batch_invalid: 'एक लाइन का बैच उस लाइन के प्रोडक्ट का नहीं है।',
    branch_inactive: 'यह ब्रांच बंद है; इसका स्टॉक बदला नहीं जा सकता।',
    branch_not_found: 'ब्रांच नहीं मिली।',
    insufficient:
      '{{locationName}} में {{product}} के बैच {{batchNumber}} का स्टॉक सिर्फ़ {{available}} है; {{quantity}} चाहिए।',
    insufficient_line:
      '{{location}} में {{product}} के बैच {{batch}} का स्टॉक सिर्फ़ {{available}} है; {{needed}} चाहिए।',
    insufficient_sellable:
      'लाइन {{line}}: यहाँ {{product}} का बेचने लायक (बिना एक्सपायर) स्टॉक सिर्फ़ {{available}} {{unit}} है।',
    location_inactive: 'लोकेशन {{locationName}} बंद है; वहाँ स्टॉक नहीं रखा जा सकता।',
    location_invalid: 'स्टॉक की एक लोकेशन इस ब्रांच की नहीं है।',
    movement_type_invalid: 'स्टॉक का यह बदलाव पहचाना नहीं गया।',
    no_lines: 'स्टॉक में कुछ बदलना नहीं है।',
    product_required: 'प्रोडक्ट चुनें।',
    quantity_invalid: 'मात्रा शून्य नहीं हो सकती; दशमलव के बाद ज़्यादा से ज़्यादा 3 अंक हो सकते हैं।',
    within_days_invalid: '0–730 दिन चुनें।',
  },

  substitution_group: {
    already_approved: 'यह ग्रुप पहले से मंज़ूर है।',
    duplicate_product: 'हर प्रोडक्ट एक ही बार लिखें।',
    inactive: 'मंज़ूर करने से पहले ग्रुप को फिर चालू करें।',
    members_invalid: 'एक ग्रुप में {{minMembers}} से {{maxMembers}} प्रोडक्ट होते हैं।',
    name_required: 'ग्रुप का नाम भरना ज़रूरी है।',
    name_too_long: 'ग्रुप के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    not_found: 'सब्स्टिट्यूट ग्रुप नहीं मिला।',
  },

  supplier: {
    address_state_mismatch: 'पता सप्लायर के राज्य का ही होना चाहिए।',
    email_invalid: 'सही ईमेल पता डालें।',
    gstin_invalid: 'GSTIN सही नहीं है। टाइपिंग की गलती देखें।',
    gstin_taken: "GSTIN {{gstin}} पहले से सप्लायर '{{other}}' का है।",
    name_required: 'सप्लायर का नाम भरना ज़रूरी है।',
    name_too_long: 'सप्लायर के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    not_found: 'सप्लायर नहीं मिला।',
    payment_terms_invalid: 'उधार के दिन 0–{{maxPaymentTermsDays}} होने चाहिए।',
    phone_invalid: '10 से 15 अंकों का फ़ोन नंबर डालें, जैसे 98200 12345।',
    state_mismatch: 'यह GSTIN राज्य {{state}} का है; सप्लायर का राज्य भी वही होना चाहिए।',
    state_required: 'सप्लायर का राज्य चुनें (ख़रीद पर सही GST लगाने के लिए चाहिए)।',
  },

  supplier_ledger: {
    amount_invalid: 'सप्लायर के खाते की एंट्री में रकम चाहिए, रुपये और पैसे में।',
    direction_invalid: '{{type}} की एंट्री खाते में इस तरफ़ नहीं हो सकती।',
    opening_date_future: 'शुरुआती बकाया की तारीख़ आज के बाद की नहीं हो सकती।',
    opening_exists: '{{supplierName}} का शुरुआती बकाया पहले से दर्ज है।',
  },

  supplier_payment: {
    already_cancelled: 'यह पेमेंट पहले से रद्द है।',
    amount_invalid: 'दी हुई रकम रुपये और पैसे में भरें।',
    date_future: 'पेमेंट की तारीख़ आज के बाद की नहीं हो सकती।',
    exceeds_balance:
      '₹{{requestAmount}}, {{supplierName}} के बकाया ₹{{max}} से ज़्यादा है। ऊपर की रकम एडवांस में लिखनी हो तो पुष्टि करें।',
    method_invalid: '{{methodName}} से सप्लायर को पेमेंट नहीं किया जा सकता।',
    not_found: 'सप्लायर को किए इस पेमेंट का रिकॉर्ड नहीं मिला।',
    reason_required: 'कारण भरना ज़रूरी है।',
    reason_too_long: 'कारण में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    reference_required: 'पेमेंट के इस तरीके के लिए रेफ़रेंस (UTR या चेक नंबर) भरें।',
  },

  tax_import: {
    file_name_required: 'फ़ाइल का नाम भरना ज़रूरी है।',
    file_name_too_long: 'फ़ाइल के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    source_required: 'रेट कहाँ से है, यह भरना ज़रूरी है।',
    source_too_long: '“रेट कहाँ से है” में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    verified_by_required: 'जाँचने वाले का नाम भरना ज़रूरी है।',
    verified_by_too_long: 'जाँचने वाले के नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    verified_on_invalid: 'जाँच की तारीख़ बीते हुए दिन की होनी चाहिए।',
  },

  transfer: {
    batch_invalid: 'लाइन {{number}}: वह बैच इस प्रोडक्ट का नहीं है।',
    destination_invalid: 'हर लाइन में सही ब्रांच की कोई चालू लोकेशन चुनें।',
    destination_required: 'लाइन {{lineNumber}}: चुनें कि स्टॉक कहाँ जाएगा।',
    interstate:
      'दूसरे राज्य की ब्रांच को माल भेजना टैक्स वाली सप्लाई है और उसके लिए टैक्स इनवॉइस चाहिए; यह स्टॉक ट्रांसफ़र से नहीं हो सकता।',
    lines_invalid: 'ट्रांसफ़र में 1–{{maxLines}} लाइनें होनी चाहिए।',
    not_found: 'ट्रांसफ़र नहीं मिला।',
    not_in_transit: 'यह ट्रांसफ़र पहले से {{status}} है।',
    quantity_invalid: 'लाइन {{lineNumber}}: 0 से ज़्यादा मात्रा भरें (दशमलव के बाद ज़्यादा से ज़्यादा 3 अंक)।',
    same_location: 'लाइन {{lineNumber}}: स्टॉक पहले से वहीं है।',
    source_invalid: 'लाइन {{number}}: स्टॉक उसी ब्रांच की लोकेशन से आना चाहिए जो माल भेज रही है।',
  },

  user: {
    assignment_outside_scope: 'आप उन ब्रांच की परमिशन नहीं दे सकते।',
    branch_not_found: 'एक या ज़्यादा ब्रांच नहीं मिलीं।',
    cannot_modify_self: 'आप अपनी परमिशन ख़ुद नहीं बदल सकते। किसी दूसरे एडमिन से कहें।',
    display_name_required: 'दिखने वाला नाम भरना ज़रूरी है।',
    display_name_too_long: 'दिखने वाले नाम में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    last_owner: 'बिज़नेस में कम से कम एक चालू मालिक रहना चाहिए।',
    outside_scope: 'यह यूज़र आपकी ब्रांच का नहीं है।',
    privilege_escalation: 'आप {{roleName}} रोल नहीं दे सकते, क्योंकि उसमें ऐसी परमिशन हैं जो आपके पास नहीं हैं।',
    role_not_found: 'एक या ज़्यादा रोल नहीं मिले।',
    role_reserved: 'सुपर एडमिन रोल Tarvelo की टीम के लिए है। उसकी जगह “मालिक” दें।',
    username_invalid:
      "यूज़रनेम में {{usernameMinLength}}–{{usernameMaxLength}} अक्षर, अंक, '.', '_' या '-' होने चाहिए।",
  },

  validation: {
    aRegisterCoversAtMostA: 'रजिस्टर ज़्यादा से ज़्यादा एक साल का हो सकता है।',
    anAdvanceHasNoDueDate: 'एडवांस में पेमेंट की आख़िरी तारीख़ नहीं होती।',
    anotherRowOfThisProductSays: 'इसी प्रोडक्ट की दूसरी लाइन में “{{schedule}}” लिखा है।',
    atMost10Payments: 'ज़्यादा से ज़्यादा 10 पेमेंट।',
    atMost10Refunds: 'ज़्यादा से ज़्यादा 10 रिफ़ंड।',
    atMost50RoleAssignments: 'ज़्यादा से ज़्यादा 50 रोल दिए जा सकते हैं।',
    atMostIngredients: 'ज़्यादा से ज़्यादा {{maxIngredients}} साल्ट।',
    atMostLines: 'ज़्यादा से ज़्यादा {{maxLines}} लाइनें।',
    atMostOtherSpellings: 'ज़्यादा से ज़्यादा {{maxAliases}} दूसरी स्पेलिंग।',
    batchHasAlreadyExpired: 'लाइन {{number}}: बैच {{batchNumber}} पहले ही एक्सपायर हो चुका है। इसे न लें।',
    branchCodeMustBe110: 'ब्रांच कोड में 1–10 अक्षर या अंक होने चाहिए।',
    choose2To50DifferentProducts: '2 से 50 अलग-अलग प्रोडक्ट चुनें।',
    choose46Or8Digits: '4, 6 या 8 अंक चुनें।',
    chooseAValidState: 'सही राज्य चुनें।',
    chooseAnExistingBatchOrEnter: 'पहले से मौजूद बैच चुनें या नया भरें।',
    chooseAnHsnCodeAManufacturer: 'लगाने के लिए HSN कोड, कंपनी या शेल्फ़ कोड चुनें।',
    chooseAtMostProductsAtA: 'एक बार में ज़्यादा से ज़्यादा {{maxProducts}} प्रोडक्ट चुनें।',
    chooseEachProductOnce: 'हर प्रोडक्ट एक ही बार चुनें।',
    chooseOneOfTheseLanguages: 'इनमें से एक भाषा चुनें: {{list}}।',
    chooseTheStateOfAnUnregistered: 'बिना GST रजिस्ट्रेशन वाले सप्लायर का राज्य चुनें।',
    comesAsNotAs: '{{product}} का पैक {{pack}} नहीं है। उसके पैक: {{packs}}।',
    contextIsProductsOrderOrLeft: "कॉन्टेक्स्ट 'products' या 'order' होता है, या छोड़ दिया जाता है।",
    eachProductCanBeListedOnly: 'हर प्रोडक्ट एक ही बार लिखा जा सकता है।',
    earlierMessagesMustAlternateQuestionAnd: 'पिछले मैसेज में बारी-बारी से सवाल और जवाब हों, और शुरुआत सवाल से हो।',
    email: 'सही ईमेल पता डालें।',
    enterA10DigitMobileNumber: '6, 7, 8 या 9 से शुरू होने वाला मोबाइल नंबर डालें, 10 अंकों का, जैसे 98200 12345।',
    enterAPhoneNumberWith10: '10 से 15 अंकों का फ़ोन नंबर डालें, जैसे 98200 12345।',
    enterThe6DigitCodeFrom: 'ईमेल में आया 6 अंकों का कोड डालें।',
    enterTheExpiryAsOnThe: 'एक्सपायरी वैसे भरें जैसे पैक पर है, जैसे 08/2027।',
    enum: '{{propertyName}} दिए गए विकल्पों में से नहीं है।',
    exactLength: '{{propertyName}} में पूरे {{maxLength}} अक्षर होने चाहिए।',
    exclusiveBetween: '{{propertyName}}: {{from}} और {{to}} के बीच।',
    exemptNilRatedAndNonGst: 'टैक्स से छूट, शून्य रेट और GST से बाहर की सप्लाई पर रेट नहीं लगता।',
    giveBothTheGstTreatmentAnd: 'GST कैसे लगेगा और रेट, दोनों भरें, या दोनों ख़ाली छोड़ें (तब टैक्स की सूची का रेट लगेगा)।',
    greaterThan: '{{propertyName}}: {{comparisonValue}} से ज़्यादा।',
    greaterThanOrEqual: '{{propertyName}}: {{comparisonValue}} या उससे ज़्यादा।',
    gstRegistrationsStartFrom1July: 'GST रजिस्ट्रेशन 1 जुलाई 2017 या उसके बाद से शुरू होते हैं।',
    gstinCheckCharacterDoesnTMatch: 'GSTIN का आख़िरी जाँच अक्षर मेल नहीं खाता। टाइपिंग की गलती देखें।',
    gstinMustBe15Characters2:
      "GSTIN में 15 अक्षर होने चाहिए: 2 अंकों का राज्य कोड, 10 अक्षरों का PAN, रजिस्ट्रेशन का क्रम नंबर, 'Z', जाँच अक्षर।",
    hasNoVerifiedGstRate:
      '{{product}} का जाँचा हुआ GST रेट टैक्स की सूची में नहीं है। पहले उसे ऐसा HSN कोड दें जिसका रेट हो।',
    hasNoReorderSuggestionNow:
      '{{product}}: इस ब्रांच में इसे दोबारा मँगाने का सुझाव अब नहीं है। इसे ख़रीद के ऑर्डर में ख़ुद जोड़ें।',
    hasRightsThatYouDonT:
      '{{name}} के पास ऐसी परमिशन हैं जो आपके पास नहीं हैं। यह उनसे करवाएँ जिनके पास भी ये परमिशन हों।',
    hsnCodeMustBe24: 'HSN कोड 2, 4, 6 या 8 अंकों का होना चाहिए।',
    inclusiveBetween: '{{propertyName}}: {{from}} से {{to}} तक।',
    invalidGstin: 'GSTIN सही नहीं है।',
    isAlreadyInTheCatalog: '{{product}} पहले से आपके प्रोडक्ट में है।',
    isInTheCatalogWith: '{{product}} आपके प्रोडक्ट में “{{value}}” के साथ है।',
    isCountedIn: '{{product}} की गिनती की यूनिट {{unit}} है।',
    isNotADate: '{{written}} कोई तारीख़ नहीं है।',
    isNotAGstStateCode: "'{{gstin}}' GST का राज्य कोड नहीं है।",
    isNotANumber: '{{written}} कोई संख्या नहीं है।',
    howManyAreInAPack: '“{{pack}}” पैक में कितने हैं?',
    isNoneOf: '{{written}} इनमें से कोई नहीं है: {{values}}।',
    isnTInYourProducts: '{{item}} आपके प्रोडक्ट में नहीं है।',
    leaveTheContentOutToKeep: 'लिखा हुआ वैसा ही रखना हो तो उसे न भेजें, या नया लिखकर भेजें।',
    length: '{{propertyName}} में {{minLength}} से {{maxLength}} अक्षर होने चाहिए।',
    lengthMustBe0ContinuousRoll: 'लंबाई 0 (लगातार रोल) या {{minLengthMm}}–{{maxLengthMm}} mm होनी चाहिए।',
    lessThan: '{{propertyName}}: {{comparisonValue}} से कम।',
    lessThanOrEqual: '{{propertyName}}: {{comparisonValue}} या उससे कम।',
    listEachIngredientOnce: 'हर साल्ट एक ही बार लिखें।',
    manufacturerIsnTInTheCatalog: 'कंपनी {{name}} सूची में नहीं है।',
    maximumLength: '{{propertyName}} में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    minimumLength: '{{propertyName}} में कम से कम {{minLength}} अक्षर चाहिए।',
    monthMustBeYyyyMm: 'महीना yyyy-MM की तरह लिखें।',
    newPasswordMustBeDifferentFrom: 'नया पासवर्ड मौजूदा पासवर्ड से अलग होना चाहिए।',
    noProductHasBarcode: 'बारकोड {{code}} किसी प्रोडक्ट का नहीं है। नाम से खोजें, या बारकोड उस प्रोडक्ट में जोड़ें।',
    notEmpty: '{{propertyName}} भरना ज़रूरी है।',
    passwordIsTooRepetitive: 'पासवर्ड में एक ही चीज़ बार-बार आ रही है।',
    passwordMustBeAtLeastCharacters: 'पासवर्ड में कम से कम {{minLength}} अक्षर होने चाहिए।',
    passwordMustBeAtMostCharacters: 'पासवर्ड में ज़्यादा से ज़्यादा {{maxLength}} अक्षर हो सकते हैं।',
    passwordMustNotContainTheUsername: 'पासवर्ड में यूज़रनेम नहीं होना चाहिए।',
    pinCodeMustBe6Digits: 'PIN कोड 6 अंकों का होना चाहिए और 0 से शुरू नहीं हो सकता।',
    precisionScale:
      '{{propertyName}} में ज़्यादा से ज़्यादा {{expectedPrecision}} अंक हो सकते हैं, जिनमें {{expectedScale}} दशमलव के बाद।',
    predicate: '{{propertyName}} सही नहीं है।',
    recordWhoConfirmedThatEInvoicing:
      'लिखें कि ई-इनवॉइस लागू होने की पुष्टि किसने की (जैसे आपके GST सलाहकार का नाम और तारीख़)।',
    regularExpression: '{{propertyName}} सही तरह से नहीं लिखा है।',
    sayWhereTheDataComesFrom: 'लिखें कि डेटा कहाँ से आया है (जैसे डिस्ट्रीब्यूटर की प्रोडक्ट लिस्ट और उसकी तारीख़)।',
    sayWhereTheRatesComeFrom: 'लिखें कि रेट कहाँ से आए हैं (जैसे आपके GST सलाहकार की रेट लिस्ट और उसकी तारीख़)।',
    searchIsNotAvailableHereFilter: 'यहाँ खोज नहीं होती; ग्राहकों के ग्रुप या उनके चले जाने के ख़तरे से छाँटें।',
    sendAtMostEarlierMessages: 'ज़्यादा से ज़्यादा {{maxHistoryTurns}} पिछले मैसेज भेजें।',
    shelfCodeCanHaveOnlyLetters: 'शेल्फ़ कोड में सिर्फ़ अक्षर, अंक, ख़ाली जगह, बिंदु, स्लैश और डैश हो सकते हैं, कुल 20 तक।',
    taxableSuppliesNeedARateAbove: 'टैक्स वाली सप्लाई का रेट 0% से ज़्यादा होना चाहिए।',
    theEndDateMustBeOn: 'आख़िर की तारीख़ शुरू की तारीख़ से पहले की नहीं हो सकती।',
    theFileHasRows: 'फ़ाइल में {{rows}} लाइनें हैं; एक बार में {{maxRows}} ली जा सकती हैं।',
    thePhotoMustBeAtMost: 'फ़ोटो ज़्यादा से ज़्यादा {{maxBytes}} MB की हो सकती है।',
    thePhotoMustBeAtMost2: 'फ़ोटो ज़्यादा से ज़्यादा {{maxImageBytes}} MB की हो सकती है।',
    theLettersOfAreLost:
      '“{{name}}” के अक्षर खो गए हैं। लिस्ट को Excel फ़ाइल में निकालें, उसमें हिंदी बनी रहती है, या वहाँ नाम टाइप करें।',
    theRecordingMustBeAtMost: 'रिकॉर्डिंग ज़्यादा से ज़्यादा {{maxSeconds}} सेकंड की हो सकती है।',
    theSpreadsheetHasRoundedThisBarcode:
      'स्प्रेडशीट ने इस बारकोड को {{code}} बना दिया है। वहाँ इसे टेक्स्ट के रूप में लिखें।',
    theUsernameIsTaken: 'यह यूज़रनेम किसी और का है। दूसरा चुनें।',
    unknownPermission: "'{{propertyValue}}' नाम की कोई परमिशन नहीं है।",
    usernameMayContainLettersDigitsAnd: "यूज़रनेम में अक्षर, अंक, '.', '_' और '-' हो सकते हैं।",
    youHaveProductsCalled: '{{name}} नाम के {{products}} प्रोडक्ट हैं। उनमें से एक ही रखें।',
  },

  voice: {
    unavailable:
      'इस सर्वर पर बोलकर लिखना अभी सेट नहीं है। टाइप करें, या अपने एडमिन से आवाज़ पहचानने का मॉडल इंस्टॉल करने को कहें।',
  },
};
