import { firstParts } from './firstParts';

/**
 * The sentences with which the server refuses something, word for word. The English interface shows the
 * server's sentence itself; `localizeError.ts` recognises it by these texts.
 */
export const errors = {
  concurrency_conflict: 'Someone else changed this at the same time. Refresh and try again.',
  duplicate: 'A record with the same unique value already exists.',
  http_error: 'The request could not be read.',
  internal_error: 'Something went wrong on the server. Try again.',
  network_error: "Can't reach the server. Check your connection and try again.",
  no_result: 'This may already be done. Open it again to see before you repeat it.',
  not_found: 'Not found.',
  overlap: 'This overlaps an existing record for the same period.',
  rate_limited: 'Too many requests. Wait a moment and try again.',
  request_too_large: 'This is too large to send. Split it, or choose a smaller file.',
  server_error: 'Something went wrong on the server. Try again.',
  timeout: 'The server took too long to respond. Try again.',
  unauthenticated: 'Sign in to continue.',
  validation_failed: 'One or more fields are invalid.',

  address: {
    city_required: 'City is required.',
    city_too_long: 'City must be at most {{maxLength}} characters.',
    line1_required: 'Address line 1 is required.',
    line1_too_long: 'Address line 1 must be at most {{maxLength}} characters.',
    pin_code_invalid: "PIN code must be 6 digits and can't start with 0.",
    state_code_invalid: 'Choose a valid state.',
  },

  adjustment: {
    batch_invalid: "Line {{lineNumber}}: that batch isn't of this product.",
    direction_invalid: 'Line {{number}}: {{describe}} can only {{direction}} stock.',
    lines_invalid: 'An adjustment needs 1–{{maxLines}} lines.',
    location_invalid: 'Line {{lineNumber}}: choose an active location of this branch.',
    new_batch_out: 'Line {{lineNumber}}: a new batch can only be added, not removed.',
    not_found: 'Adjustment not found.',
    not_pending: 'This adjustment is already {{status}}.',
    notes_required: "Explain the adjustment in the notes when the reason is 'Other'.",
    product_not_found: 'Line {{lineNumber}}: product not found.',
    quantity_invalid: 'Line {{number}}: enter a non-zero quantity (at most 3 decimals).',
    reason_invalid: 'Choose a reason.',
    reject_reason_required: 'Reason for rejecting is required.',
    reject_reason_too_long: 'Reason for rejecting must be at most {{maxLength}} characters.',
    self_approval:
      'Someone other than the requester must approve this. (A single-pharmacist shop can allow self-approval in business settings.)',
  },

  analytics: {
    range_incomplete: 'Give both the start and the end date, or neither.',
    range_invalid: 'The end date must be on or after the start date.',
    range_too_long: 'Refresh at most {{maxRangeDays}} days at a time.',
  },

  assistant: {
    answer_cut_off:
      'The answer was too long and got cut off. Ask something narrower, for one period or one topic.',
    argument_invalid: 'A date in the question is missing or in the wrong format.',
    declined:
      "The AI provider declined to answer that. Ask about this pharmacy's sales, stock, purchases or GST figures.",
    no_registration: 'This branch is not linked to a GST registration yet (Business setup).',
    not_configured: 'The assistant is not set up on this server.',
    quota_exceeded: "The assistant's question limit has been reached. Try again later.",
    step_limit: 'That question needed too many steps. Ask something narrower, for one period or one topic.',
    unavailable: "The assistant can't be reached right now. Try again in a few minutes.",
  },

  auth: {
    ...firstParts.errors.auth,
    account_locked:
      'Too many failed sign-in attempts. Try again later or ask a manager to reset your password.',
    branch_header_invalid: 'The X-Branch-Id header must be a branch id.',
    branch_unavailable: "This branch isn't available to you.",
    current_password_incorrect: 'Current password is incorrect.',
    current_password_required: 'Enter your password to change this.',
    forbidden: "You don't have permission to do this.",
    invalid_credentials: 'Username or password is incorrect.',
    invalid_refresh_token: 'Your session has expired. Sign in again.',
    org_wide_required: 'Only organization-wide administrators can do this.',
    password_change_required: 'Change your temporary password to continue.',
    password_policy: "This password doesn't meet the password rules.",
    pharmacy_blocked: "Your pharmacy's access has been blocked by the Tarvelo admin. {{message}}",
    refresh_in_progress: 'A refresh for this session is already in progress. Retry.',
    refresh_token_reused: 'This sign-in session was ended for security reasons. Sign in again.',
    unauthenticated: 'Your session has expired. Sign in again.',
  },

  barcode: {
    duplicate: 'Barcode {{barcodeCode}} is already on this product.',
    gtin_check_digit: "The barcode's check digit doesn't match — rescan or check for a typing mistake.",
    gtin_format: 'Manufacturer barcodes are 8, 12, 13 or 14 digits.',
    image_invalid: "The photo isn't a valid JPEG or PNG image.",
    image_too_large: 'The photo is too large.',
    internal_format: 'Own labels are 3–32 letters, digits or dashes.',
    kind_invalid: 'Unknown barcode type.',
    not_found: 'Barcode not found.',
    taken:
      'Barcode {{code}} is already used for {{owner}}. One barcode can point at only one product and pack.',
  },

  batch: {
    dates_invalid: 'Manufacture date must be before the expiry date.',
    mrp_invalid: 'MRP must be above ₹0, in rupees and paise.',
    mrp_mismatch:
      'Batch {{number}} is already recorded with MRP ₹{{mrp}} for a different pack or price. Check the pack and correct the entry.',
    mrp_pack_invalid: "The MRP must refer to one of this product's packs.",
    near_expiry: 'Batch {{batch}} expires {{expiry}}.',
    number_invalid: 'Batch number: 1–{{numberMaxLength}} letters, digits, - / or . as printed.',
  },

  bootstrap: {
    already_done: 'This system already has users. Bootstrap only runs on a fresh installation.',
  },

  branch: {
    code_invalid: 'Branch code must be 1–10 letters or digits.',
    code_taken: 'Branch code {{code}} is already used.',
    last_active: 'At least one branch must stay active.',
    name_required: 'Branch name is required.',
    name_too_long: 'Branch name must be at most {{maxLength}} characters.',
    not_found: 'Branch not found.',
    organization_required: 'Branch must belong to an organization.',
    outside_scope: "You don't manage this branch.",
    phone_invalid: 'Enter a phone number with 10 to 15 digits, e.g. 98200 12345.',
    registration_cancelled: 'That GST registration is cancelled.',
    registration_not_found: 'GST registration not found.',
    registration_state_mismatch:
      'A branch in state {{stateCode}} can only use the GST registration for that state (this one is for {{stateCode2}}).',
    required: 'Choose a branch.',
    state_code_invalid: 'Choose a valid GST state code, e.g. 27 for Maharashtra.',
    state_locked_by_registration: "Unlink the branch's GST registration before moving it to another state.",
  },

  catalog_import: {
    file_name_required: 'File name is required.',
    file_name_too_long: 'File name must be at most {{maxLength}} characters.',
    source_required: 'Source of the data is required.',
    source_too_long: 'Source of the data must be at most {{maxLength}} characters.',
  },

  collection: {
    already_cancelled: 'This collection is already cancelled.',
    amount_invalid: 'Enter the amount received in rupees and paise.',
    date_future: "The date received can't be in the future.",
    exceeds_balance:
      '₹{{requestAmount}} is more than the ₹{{max}} {{customerName}} owes. Confirm to keep the extra as an advance.',
    method_inactive: '{{methodName}} is switched off.',
    method_invalid: 'A collection must be money received, not more credit.',
    not_found: 'Collection not found.',
    reason_required: 'Reason is required.',
    reason_too_long: 'Reason must be at most {{maxLength}} characters.',
    reference_required: 'Enter the reference (UTR or cheque number) for this payment method.',
  },

  composition: {
    dosage_form_required: "Set the product's dosage form before confirming its composition.",
    duplicate_ingredient: 'List each ingredient once.',
    ingredient_inactive: 'Line {{n}}: {{ingredientName}} is deactivated.',
    ingredients_invalid: 'A composition has 1 to {{maxIngredients}} active ingredients.',
    not_found: 'This product has no confirmed structured composition.',
    per_invalid:
      "{{label}}: give both the 'per' quantity (above 0, at most 3 decimals) and its unit, or neither (per tablet, capsule …).",
    percent_invalid: "{{label}}: a percentage is at most 100 and has no 'per' quantity.",
    product_mismatch: 'That composition belongs to another product.',
    release_type_invalid: 'Unknown release type.',
    strength_invalid: '{{label}}: the strength must be above 0, with at most 4 decimals.',
    unit_invalid: '{{label}}: unknown unit.',
    version_required: 'Send the version of the composition you are replacing.',
  },

  count: {
    already_open: '{{locationName}} already has a count in progress. Finish or cancel it first.',
    batch_invalid: "That batch isn't of this product.",
    incomplete: '{{uncounted}} batch(es) not counted yet. Enter 0 for any not found.',
    location_invalid: 'Choose an active location of this branch.',
    not_found: 'Count not found.',
    not_open: 'This count is {{status}}.',
    quantity_invalid: 'Counted quantity must be 0 or more (at most 3 decimals).',
  },

  counter: {
    branch_not_found: 'Branch not found.',
    name_required: 'Counter name is required.',
    name_taken: 'This branch already has an active counter with that name.',
    name_too_long: 'Counter name must be at most {{maxLength}} characters.',
    not_found: 'Counter not found.',
  },

  customer: {
    address_required: "A business customer's invoices need their address.",
    address_state_mismatch: "The address must be in the customer's state.",
    credit_limit_forbidden:
      'The credit limit can be {{highest}} at most. Someone who can allow more credit must raise it.',
    credit_limit_invalid: 'Credit limit must be 0 or more, in rupees and paise.',
    email_invalid: 'Enter a valid email address.',
    gstin_invalid: 'The GSTIN is not valid. Check for a typing mistake.',
    gstin_taken: "GSTIN {{gstin}} already belongs to customer '{{other}}'.",
    mobile_invalid: 'Enter a 10-digit mobile number starting with 6, 7, 8 or 9, e.g. 98200 12345.',
    name_required: 'Customer name is required.',
    name_too_long: 'Customer name must be at most {{maxLength}} characters.',
    not_found: 'Customer not found.',
    state_invalid: 'Choose a valid state.',
    state_mismatch: "The GSTIN is registered in state {{gstinState}}; the customer's state must match it.",
  },

  customer_insights: {
    disabled:
      'Customer insights are switched off for this business until the data-protection review is done. The owner can switch them on in the business settings.',
    insufficient_data:
      'Segments need at least {{minCustomers}} customers with purchases in the period; there are {{customersCount}}.',
  },

  customer_ledger: {
    amount_invalid: 'A customer account entry needs an amount in rupees and paise.',
    direction_invalid: "A {{type}} entry can't go that way.",
    opening_date_future: "The opening balance date can't be in the future.",
    opening_exists: '{{customerName}} already has an opening balance.',
  },

  document: {
    chunker_version_required: 'Chunker version is required.',
    chunker_version_too_long: 'Chunker version must be at most {{maxLength}} characters.',
    content_required: 'The document has no text.',
    content_too_long: 'A document holds at most {{contentMaxLength}} characters. Split it into several.',
    format_invalid: 'Unknown document format.',
    kind_invalid: 'Unknown document kind.',
    limit_invalid: 'Ask for 1 to {{maxSearchResults}} passages.',
    passage_invalid: 'Passage {{ordinal}} is empty or longer than {{passageMaxLength}} characters.',
    query_invalid: 'Search for 1 to {{queryMaxLength}} characters of text.',
    title_required: 'Title is required.',
    title_too_long: 'Title must be at most {{maxLength}} characters.',
    too_many_passages: 'The document would make more than {{maxPassages}} passages. Split it into several.',
  },

  document_numbering: {
    already_active: 'This branch already has active numbering for that document type. Retire it first.',
    already_retired: 'This numbering is already retired.',
    branch_code_too_long:
      'Branch code {{branchCode}} is too long for standard numbers within 16 characters. Set the numbering up by hand.',
    exhausted:
      'Numbering {{prefixTemplate}} has run out of {{maxNumberLength}}-character numbers. Set up a new one with a shorter prefix.',
    not_configured:
      "Numbering for {{describe}} isn't set up for branch {{branchCode}}. An administrator can add it under Business setup → Document numbering.",
    not_found: 'Numbering not found.',
    pad_width_invalid: 'Number width must be between 1 and 9 digits.',
    prefix_clash: 'This prefix is already used by another numbering. Choose another prefix.',
    prefix_invalid: "Prefix may contain letters, digits, '/' and '-', plus {BRANCH}, {FY} or {FYSHORT}.",
    too_long:
      'Numbers like {{sample}} have {{sampleLength}} characters; the limit is {{maxNumberLength}}. Shorten the prefix or the width.',
    type_invalid: "This document type can't be chosen.",
  },

  fefo: {
    product_required: 'Choose a product.',
    quantity_invalid: 'Enter a quantity above 0.',
  },

  financial_year: {
    already_closed: 'This financial year is already closed.',
    already_open: 'This financial year is already open.',
    closed: 'Financial year {{yearCode}} is closed. No new documents can be dated in it.',
    out_of_range: "That financial year can't be changed.",
  },

  forecast: {
    days_invalid: 'Forecast between 1 and {{maxDays}} days.',
  },

  gst_calculation: {
    discount_exceeds_line: 'Line {{index}}: discount is more than the line value ({{gross}}).',
    discount_invalid: 'Line {{index}}: discount must be 0 or more, in rupees and paise.',
    discount_percent_invalid: 'Discount must be 0–100%.',
    no_lines: 'An invoice needs at least one line.',
    price_invalid: 'Line {{index}}: price must be 0 or more with at most 4 decimals.',
    quantity_invalid: 'Line {{index}}: quantity must be above 0 with at most 3 decimals.',
    rate_invalid: "Line {{index}}: rate doesn't match the GST treatment.",
    rounding_invalid: 'Unknown rounding mode.',
    supply_type_invalid: 'Choose intra-state or inter-state supply.',
    treatment_invalid: 'Line {{index}}: unknown GST treatment.',
  },

  gst_rate: {
    no_rule_for_date:
      'HSN {{decisiveCode}} has rate rules, but none covers {{date}}. An administrator must add the rule for that period.',
    not_found:
      'No GST rate is recorded for HSN {{code}} or any heading above it. An administrator must add the verified rate.',
  },

  gst_rate_rule: {
    cess_invalid: 'Cess must be 0–{{maxCessPercent}}% (three decimals at most).',
    effective_from_invalid: "Rules can't start before GST began on 1 July 2017.",
    effective_to_invalid: "The end date can't be before the start date.",
    not_found: 'Rate rule not found.',
    overlap: "Overlaps the rule effective {{describe}}. Set that rule's end date first.",
    rate_invalid: 'A taxable rate must be above 0% and at most 100% (three decimals at most).',
    rate_not_applicable: 'Exempt, nil-rated and non-GST supplies have no rate or cess.',
    source_reference_required: 'Source notification is required.',
    source_reference_too_long: 'Source notification must be at most {{maxLength}} characters.',
    treatment_invalid: 'Choose taxable, exempt, nil-rated or non-GST.',
    verified_by_required: 'Verified by is required.',
    verified_by_too_long: 'Verified by must be at most {{maxLength}} characters.',
    verified_on_invalid: 'Verification date must be a past date.',
  },

  gst_registration: {
    already_cancelled: 'This registration is already cancelled.',
    cancel_before_start: "Cancellation must be after the registration's effective date.",
    gstin_invalid: 'The GSTIN is not valid. Check for a typing mistake.',
    gstin_taken: 'This GSTIN is already registered.',
    in_use: 'Branches still use this registration. Link them to another one first.',
    legal_name_required: 'Legal name is required.',
    legal_name_too_long: 'Legal name must be at most {{maxLength}} characters.',
    not_found: 'GST registration not found.',
    pan_mismatch: "This GSTIN belongs to PAN {{panOf}}, not the organization's PAN {{pan2}}.",
    state_has_active: 'There is already an active registration for {{stateName}}. Cancel it first.',
    state_retired: "This GSTIN uses a state code that's no longer issued.",
  },

  gst_report: {
    month_future: "That month hasn't started yet.",
    section_invalid: 'Section must be one of b2b, b2cl, b2cs, cdnr, cdnur, exempt, hsn, docs.',
  },

  hsn_code: {
    code_invalid: 'HSN code must be 2, 4, 6 or 8 digits.',
    description_required: 'Description is required.',
    description_too_long: 'Description must be at most {{maxLength}} characters.',
    exists: 'HSN {{hsnCode}} is already in the master.',
    not_found: 'HSN code not found.',
  },

  idempotency: {
    in_progress: 'The same request is still being processed. Retry shortly.',
    key_invalid: "Idempotency-Key must be 8–100 letters, digits, '-' or '_'.",
    key_required: 'Send an Idempotency-Key header (a new UUID per operation).',
    key_reused: 'This Idempotency-Key was already used for a different request. Use a new key.',
  },

  import: {
    addresses_in_notes:
      'Incomplete addresses are kept in the notes ({{count}}): an address needs a street, a town and a PIN code.',
    balance_left_out: '{{name}} is already in the list, so the balance of {{balance}} is not taken over.',
    balances_forbidden:
      "Balances are left out ({{count}}): you aren't allowed to enter what is owed. Leave this import to the owner to bring them over, too.",
    below_zero:
      'Most balances are below zero. Some software writes what is owed with a minus, some what was paid in advance.',
    expiry_day:
      'Taken as {{taken}}. Compare it with the bill: spreadsheets turn "Dec-28" into 28 December of this year.',
    gst_differs: 'The invoice charges {{printed}}% GST, your tax master says {{ours}}%, which counts.',
    gst_unregistered:
      '{{supplierName}} has no GSTIN, so the {{printed}}% GST on the invoice is not counted. Add the GSTIN to the supplier first.',
    half_rate: "{{half}}% is usually the centre's half. If so, enter {{whole}}%, CGST and SGST together.",
    known_as: '{{name}} is left out: {{other}} is already in the list with the same GSTIN.',
    limits_forbidden:
      'Credit limits above the usual one are left out ({{count}}). Someone who can allow more credit must set them.',
    looks_like_total:
      'The balance of {{name}} is {{balance}}, as much as those of all others together. It looks like the total of the list: leave it out.',
    only_name: 'Only a name stands here. If it is a heading of the list, such as an area, leave it out.',
    phones_in_notes: 'Numbers that are not a mobile, and second numbers, are kept in the notes ({{count}}).',
    photo_no_table:
      'No list of items could be read on the photo. Take it again in good light, with the whole table in view.',
    row_torn:
      'More cells than the list has columns: a text with a comma stands there without quotes. Leave it out and add it by hand, or export the list as an Excel file.',
    schedule_by_law: 'By law this is {{schedule}}: it is sold only on prescription.',
    state_assumed:
      'Suppliers without a GSTIN and a state are taken to be in {{state}}, where your branch is ({{count}}).',
    workbook_locked: 'This workbook has a password. Save it without one in Excel and choose it again.',
    workbook_unreadable: "This workbook can't be read. Save it again as .xlsx or as CSV.",
  },

  ingredient: {
    alias_required: 'Alias is required.',
    alias_too_long: 'Alias must be at most {{maxLength}} characters.',
    aliases_too_many: 'An ingredient has at most {{maxAliases}} other spellings.',
    name_required: 'Ingredient name is required.',
    name_taken: "'{{spelling}}' is already a name or spelling of the ingredient {{clashName}}.",
    name_too_long: 'Ingredient name must be at most {{maxLength}} characters.',
    not_found: 'Ingredient not found.',
  },

  label: {
    image_invalid: 'The photo is not valid. Send a JPEG or PNG photo.',
    image_too_large: 'The photo must be at most {{maxBytes}}.',
  },

  location: {
    code_invalid: 'Labels are 1–{{codeMaxLength}} letters, digits, dashes or slashes.',
    code_taken: 'Label {{code}} is already used in this branch.',
    cycle: "A location can't be moved inside itself or one of its own sub-locations.",
    default_receiving: 'Make another location the default for receiving goods first.',
    has_children: 'Deactivate or move the locations inside it first.',
    has_stock: 'Move or adjust the stock in this location first.',
    inactive: 'Activate the location before making it the default.',
    kind_invalid: 'Choose what kind of location this is.',
    name_required: 'Location name is required.',
    name_taken: "There is already a '{{locationName}}' in the same place.",
    name_too_long: 'Location name must be at most {{maxLength}} characters.',
    not_found: 'Location not found.',
    parent_inactive: 'The location to put it in is not active.',
    parent_not_found: "The location to put it in isn't in this branch.",
    parent_other_branch: 'A location can only sit inside a location of the same branch.',
    too_deep: 'Locations can be nested at most {{maxDepth}} levels deep.',
  },

  manufacturer: {
    inactive: 'That manufacturer is retired. Reactivate it first, or choose another.',
    name_required: 'Manufacturer name is required.',
    name_taken: 'A manufacturer with that name already exists.',
    name_too_long: 'Manufacturer name must be at most {{maxLength}} characters.',
    not_found: 'Manufacturer not found.',
  },

  narrative: {
    language_invalid: 'Choose the language: en or hi.',
  },

  notification: {
    not_found: 'Notification not found.',
  },

  organization: {
    email_invalid: 'Enter a valid email address.',
    legal_name_required: 'Legal name is required.',
    legal_name_too_long: 'Legal name must be at most {{maxLength}} characters.',
    not_found: 'Organization not found.',
    pan_invalid: 'PAN must be 5 letters, 4 digits and 1 letter, e.g. ABCDE1234F.',
    pan_taken: 'An organization with this PAN already exists.',
    phone_invalid: 'Enter a phone number with 10 to 15 digits, e.g. 98200 12345.',
    turnover_band_invalid: 'Choose a turnover band.',
  },

  payment_method: {
    credit_exists: 'There is already an active credit payment method.',
    credit_sales_disabled: 'Turn on credit sales in the business settings first.',
    kind_invalid: 'Choose a payment type.',
    last_active: 'At least one payment method must stay active.',
    name_required: 'Name is required.',
    name_taken: 'A payment method with that name already exists.',
    name_too_long: 'Name must be at most {{maxLength}} characters.',
    not_found: 'Payment method not found.',
    sort_order_invalid: 'Sort order must be between 0 and 999.',
  },

  platform: {
    admin_not_found: 'No platform administrator is named {{username}}.',
    not_migrated: "The platform isn't set up yet. Run 'migrate' first.",
  },

  prescription: {
    ai_images_not_supported: 'The AI provider ({{provider}}) is not set up to read photos.',
    ai_limit_reached:
      'The limit for AI prescription reading has been reached. Read the prescription on the device.',
    ai_not_configured: 'No AI provider is set up on this server. Read the prescription on the device.',
    ai_not_supported: 'The AI provider ({{provider}}) is not set up for structured replies.',
    ai_unavailable:
      'The photo could not be read by the AI provider ({{status}}). Read the prescription on the device.',
    consent_required:
      'Ask the patient and record their consent before sending the prescription photo to the AI provider.',
    image_invalid: 'The photo is not a supported image. Send a JPEG or PNG photo.',
    image_reading_disabled:
      'Reading prescription photos with the AI provider is switched off for this branch. Read the prescription on the device.',
    image_too_large: 'The photo is too large. Send a smaller photo.',
    no_text:
      'No text was found in this photo. Use a printed prescription, flat and in good light, with the whole page in view.',
    ocr_unavailable:
      'Reading prescription photos is not set up on this server yet. Ask your administrator to install the OCR models.',
    text_invalid: 'Send the prescription text: 1–{{maxTextLength}} characters.',
    unreadable:
      'This text could not be read. Check the photo and try again, or enter the prescription by hand.',
  },

  print: {
    width_invalid: 'Receipt width must be 32–80 characters.',
  },

  printer_profile: {
    characters_per_line_invalid:
      "Characters per line must be between {{minCharactersPerLine}} and {{maxCharactersPerLine}} (see the printer's manual; 80 mm printers usually fit 42 or 48).",
    inactive: 'Activate the profile before making it the default.',
    kind_invalid: 'Choose a printer type.',
    length_invalid: 'Paper length must be 0 (continuous roll) or {{minLengthMm}}–{{maxLengthMm}} mm.',
    length_required: 'Page printers need a paper length (e.g. 297 mm for A4).',
    margin_invalid: 'The margins are not valid. Make them smaller.',
    name_required: 'Name is required.',
    name_taken: 'A printer profile with that name already exists here.',
    name_too_long: 'Name must be at most {{maxLength}} characters.',
    not_found: 'Printer profile not found.',
    width_invalid: 'Paper width must be {{minWidthMm}}–{{maxWidthMm}} mm (at most one decimal place).',
  },

  product: {
    base_unit_invalid: 'Choose the unit stock is counted in.',
    default_discount_invalid: 'The default discount must be 0–100% (two decimals at most).',
    default_pack_required: 'Make another pack the default before retiring this one.',
    dosage_form_invalid: 'Unknown dosage form.',
    hsn_too_short:
      "Invoices print {{digits}}-digit HSN codes (business settings), so {{code}} can't be a product's code. Choose the full code, or leave it blank.",
    hsn_unknown: "HSN {{code}} isn't in the tax master. Add it (with its verified rate) first.",
    inactive: '{{name}} is deactivated.',
    name_required: 'Product name is required.',
    name_too_long: 'Product name must be at most {{maxLength}} characters.',
    not_found: 'Product not found.',
    pack_inactive: "This pack is retired and can't be used here.",
    pack_name_taken: 'This product already has a pack with that name.',
    prescription_required_for_schedule:
      "Schedule H, H1 and X medicines need a prescription. Turn on 'prescription required'.",
    schedule_invalid: 'Unknown schedule.',
    shelf_code_invalid:
      'Shelf code can have only letters, digits, spaces, dots, slashes and dashes, up to 20 characters.',
    shelf_empty: 'No product is kept on shelf {{from}}.',
    storage_invalid: 'Unknown storage condition.',
  },

  product_pack: {
    name_required: 'Pack name is required.',
    name_too_long: 'Pack name must be at most {{maxLength}} characters.',
    not_found: "That pack doesn't belong to this product.",
    units_invalid: 'A pack holds 1 to {{maxUnitsPerPack}} units.',
  },

  purchase_calculation: {
    discount_exceeds_line: 'Discount is more than the line value ({{gross}}).',
    negative: "Quantity, rate and discount can't be negative.",
  },

  purchase_order: {
    cancel_invalid: 'Only an order with nothing received can be cancelled; close it instead.',
    close_invalid: 'Only a partly received order can be closed; cancel one with nothing received.',
    duplicate_product: 'Put each product on one line.',
    header_fixed: "Branch and supplier can't change; cancel this draft and start a new one.",
    lines_invalid: 'An order needs 1–{{maxLines}} lines.',
    not_found: 'Purchase order not found.',
    not_open: "Order {{number}} is {{status}} and can't receive goods.",
    pack_invalid: "Line {{n}}: choose one of {{productName}}'s packs.",
    product_inactive: 'Line {{n}}: {{productName}} is deactivated.',
    product_not_found: 'Line {{n}}: product not found.',
    quantity_invalid: 'Line {{number}}: enter how many packs to order.',
    rate_invalid: 'Line {{number}}: rate per pack must be 0 or more (at most 4 decimals).',
    status_invalid: "This order is {{status}} and can't be {{action}}.",
    supplier_inactive: '{{supplierName}} is deactivated.',
  },

  purchase_return: {
    exceeds_received:
      'Line {{lineNumber}}: only {{left}} of {{baseUnits}} units received are left to return.',
    line_not_found: 'Receipt {{number}} has no line {{lineNumber}}.',
    lines_invalid: 'A return needs 1–{{maxLines}} lines.',
    location_invalid: "Take returned goods from a location of the receipt's branch.",
    not_found: 'Purchase return not found.',
    notes_required: 'Say why the goods are going back.',
    quantity_invalid: 'Line {{lineNumber}}: enter how many units to return.',
    reason_invalid: 'Choose why the goods are going back.',
    receipt_not_posted: 'Only a posted receipt can be returned against.',
  },

  receipt: {
    batch_expired: 'A batch on this receipt has expired. Remove it before posting.',
    batch_repeated: '{{name}}: batch {{batch}} is on line {{line}} already.',
    discount_invalid: 'Line {{number}}: discount must be 0 or more, in rupees and paise.',
    duplicate_invoice: 'Invoice {{supplierInvoiceNumber}} from this supplier is already entered.',
    expiry_changed:
      '{{name}}: batch {{batch}} had expiry {{before}} before, here it has {{now}}. Check the pack.',
    gst_differs: '{{name}}: the bill charges {{charged}} GST, your tax master says {{ours}}.',
    gst_invalid: "Line {{number}}: the GST rate doesn't match the GST treatment.",
    gst_required:
      'Line {{n}}: {{productName}} has no verified GST rate in the tax master. Enter the GST the supplier charged.',
    gst_unregistered:
      "Line {{number}}: {{supplierName}} has no GSTIN and can't charge GST. Add the GSTIN to the supplier, or take the GST off the line.",
    header_fixed: "Branch and supplier can't change; discard this draft and start a new one.",
    invoice_date_future: "The supplier invoice date can't be in the future.",
    invoice_number_invalid:
      "Enter the supplier's invoice number (up to {{invoiceNumberMaxLength}} characters).",
    invoice_total_invalid: "Enter the supplier's invoice total in rupees and paise.",
    lines_invalid: 'A receipt needs 1–{{maxLines}} lines.',
    location_invalid: 'Choose an active location of this branch.',
    location_required: 'Set up a location for this branch to receive goods into.',
    mrp_changed: '{{name}}: one unit has an MRP of {{now}}, last time {{before}}. Check pack and MRP.',
    mrp_invalid: 'Line {{number}}: enter the MRP printed on the pack.',
    mrp_pack_invalid: "Line {{n}}: the MRP must refer to one of the product's packs.",
    near_expiry: '{{name}}: batch {{batch}} expires soon ({{month}}).',
    not_draft: "This receipt is no longer a draft and can't be changed.",
    not_found: 'Goods receipt not found.',
    order_invalid: "Order (draft) isn't an open order from this supplier for this branch.",
    pack_invalid: 'Choose the pack received on each line.',
    product_not_found: 'Line {{n}}: product not found.',
    quantity_invalid: 'Line {{number}}: enter how many packs were received (at most 3 decimals).',
    rate_above_mrp: '{{name}}: the rate {{rate}} is above the MRP {{mrp}}.',
    rate_invalid: 'Line {{number}}: rate per pack must be 0 or more (at most 4 decimals).',
    supplier_inactive: '{{supplierName}} is deactivated.',
    total_differs: 'The lines add up to {{total}}, the invoice says {{printed}}.',
    warnings_unaccepted:
      'Check {{warningsCount}} warning(s) on this receipt, then post again accepting them.',
  },

  reorder: {
    minimum_invalid: 'Minimum stock must be 0 or more (base units).',
    not_found: 'Product or branch not found.',
    not_suggested:
      'Line {{n}}: that product has no current reorder suggestion at this branch. Add it to a purchase order by hand.',
    quantity_invalid: 'Reorder quantity must be above 0 (base units).',
  },

  report: {
    period_invalid: 'Choose a valid period that ends on or before today.',
    period_too_long: 'Choose a period of at most {{maxSummaryDays}} days.',
  },

  retention: {
    busy: 'Another retention operation is running; try again later.',
    hold_not_found: 'Legal hold not found.',
    hold_reason: 'Give the reason (up to {{reasonMaxLength}} characters).',
    hold_released: 'This hold was already released.',
    hold_scope: 'Choose the class or the table to hold.',
    hold_system:
      "This hold keeps a statutory class until the legal period is confirmed; it can't be released here.",
    no_archive: 'This run has no archive to restore.',
    policy_invalid:
      'Years kept must be {{minYears}}–{{maxYears}}, batch size 10–50000, hour 0–23, attempts 1–10, retry 1–10080 minutes, free space 0–10000000 MB.',
    run_not_approvable: "A {{state}} run can't be approved.",
    run_not_found: 'Retention run not found.',
    unknown_class: 'Unknown retention class.',
    unknown_table: 'Unknown or not archived table.',
  },

  role: {
    discount_limit_invalid: 'Maximum discount must be 0–100% with at most two decimals.',
    name_required: 'Role name is required.',
    name_taken: 'A role with that name already exists.',
    name_too_long: 'Role name must be at most {{maxLength}} characters.',
    not_found: 'Role not found.',
    org_wide_only: 'The {{roleName}} role applies to all branches and cannot be limited to one.',
    permission_unknown: "Unknown permission '{{unknown}}'.",
    platform_permission_reserved: "Platform permissions can't be given to a role.",
    privilege_escalation: "You can't give a role more than you hold yourself.",
    super_admin_readonly: 'The Super Admin role always has every permission.',
    system_admin_reserved: 'Only the Super Admin role can hold system administration.',
    system_role_readonly: 'Built-in roles cannot be renamed.',
  },

  sales: {
    ...firstParts.errors.sales,
    already_cancelled: 'Invoice {{number}} is already cancelled.',
    batch_expired: "Line {{line}}: batch {{batch}} has expired and can't be sold.",
    batch_invalid: "Line {{n}}: that batch isn't {{productName}}'s.",
    branch_not_registered:
      "{{branchName}} isn't linked to a GST registration in force today. Link it in Business setup before billing.",
    cancel_reason_required: 'Reason is required.',
    cancel_reason_too_long: 'Reason must be at most {{maxLength}} characters.',
    cancel_returned:
      "All goods of invoice {{number}} have come back already; there's nothing left to cancel.",
    cancel_too_late:
      "Invoice {{number}} is from {{invoiceDate}}; only today's invoices can be cancelled. Take the goods back as a return.",
    credit_disabled: 'Credit sales are switched off for this business.',
    credit_limit_exceeded:
      '{{name}} can take ₹{{available}} more on credit (limit ₹{{limit}}, owing ₹{{owing}}). Someone who can allow more credit must bill this.',
    credit_needs_customer: 'Choose the customer to put this sale on their account.',
    customer_inactive: '{{name}} is deactivated.',
    delivery_returned: "All goods of invoice {{number}} have come back; there's nothing left to deliver.",
    delivery_under_way:
      'Invoice {{number}} is already set for delivery. To send it anew, first cancel that delivery under Home deliveries.',
    discount_above_limit:
      'Line {{line}}: {{discount}}% is above your discount limit of {{limit}}%. Ask someone who can approve larger discounts.',
    discount_invalid: 'Discount must be 0–100%.',
    gst_rate_missing:
      'Line {{n}}: no verified GST rate for HSN {{hsn}}. An administrator must add it before {{productName}} can be sold.',
    hsn_missing: 'Line {{n}}: {{productName}} has no HSN code; set it in the catalog before selling it.',
    invoice_not_found: 'Invoice not found.',
    line_source_invalid: 'Line {{number}}: only a voice or prescription line records who confirmed it.',
    lines_invalid: 'An invoice needs 1–{{maxLines}} lines.',
    loose_not_allowed: 'Line {{line}}: {{name}} is sold in whole packs only.',
    pack_invalid: "Line {{n}}: choose one of {{productName}}'s packs.",
    payment_invalid: 'Each payment needs an amount in rupees and paise.',
    payment_method_inactive: '{{methodName}} is switched off.',
    payment_reference_required: 'Enter the reference for the {{method}} payment.',
    payments_mismatch: 'Payments add up to ₹{{paid}}; the bill is ₹{{bill}}.',
    pharmacist_confirmation_required:
      'Line {{n}}: {{productName}} ({{scheduleName}}) was added {{sourceWords}}. A pharmacist must confirm it and bill it.',
    product_inactive: 'Line {{line}}: {{name}} is deactivated.',
    product_not_found: 'Line {{n}}: product not found.',
    quantity_invalid: 'Line {{n}}: sell whole {{packName}} packs, or sell loose units.',
    registration_required:
      "Schedule H1 / X medicines need the doctor's registration number for the register.",
    tendered_invalid: 'Cash handed over must be at least the cash amount.',
    total_changed:
      'The bill is now ₹{{now}} (was ₹{{was}}): stock or a rate changed. Check it and take payment again.',
  },

  sales_return: {
    credit_needs_customer: 'Only an invoice with a customer can be credited to an account.',
    duplicate_line: 'Put each invoice line on the return once.',
    exceeds_sold: 'Line {{lineNumber}}: only {{left}} of the {{baseUnits}} sold can still come back.',
    invoice_cancelled: 'Invoice {{invoiceNumber}} is cancelled; nothing can come back against it.',
    line_not_found: 'Invoice {{number}} has no line {{lineNumber}}.',
    lines_invalid: 'A return needs 1–{{maxLines}} lines.',
    not_found: 'Return not found.',
    notes_required: 'Say why the goods are coming back.',
    payment_method_inactive: '{{methodName}} is switched off.',
    quantity_invalid: 'Line {{lineNumber}}: enter how much is coming back.',
    reason_invalid: 'Choose why the goods are coming back.',
    refund_changed:
      '₹{{refund}} is due back now (was ₹{{expectedRefund}}): something was returned meanwhile. Check and try again.',
    refund_invalid: 'Each refund needs an amount in rupees and paise.',
    refund_mismatch: 'Refunds add up to ₹{{sum}}; ₹{{refund}} is due back.',
    refund_reference_required: 'Enter the reference for the {{methodName}} refund.',
  },

  settings: {
    credit_limit_invalid: 'Default credit limit must be between ₹0 and ₹9,99,99,999.99 (paise at most).',
    einvoicing_confirmation_required:
      'Record who confirmed that e-invoicing applies to your business (e.g. your GST professional and the date).',
    hsn_digits_invalid: 'HSN digits on invoices must be 4, 6 or 8.',
    invoice_rounding_invalid: 'Choose nearest rupee, down to the rupee, or no rounding.',
    near_expiry_days_invalid: 'Near-expiry warning must be 0–{{maxNearExpiryDays}} days.',
    reorder_lead_time_invalid: 'Default lead time must be 0–{{maxReorderLeadTimeDays}} days.',
    reorder_review_days_invalid: 'Days between orders must be 1–{{maxReorderReviewDays}}.',
  },

  signup: {
    code_expired: 'This code has expired. Ask for a new code.',
    code_invalid: "That code isn't right. Check the email and try again.",
    code_locked: 'Too many wrong codes. Ask for a new code.',
    code_too_soon: 'A code was sent a moment ago. Wait before asking for another.',
    email_failed: "The email couldn't be sent. Try again in a minute.",
    email_invalid: 'Enter a valid email address.',
    email_registered: 'This email address already has a Tarvelo pharmacy. Sign in instead.',
    token_invalid: 'This sign-up has expired or is already finished. Start again.',
    unavailable: "Sign-up isn't available on this server. Ask Tarvelo to set up your pharmacy.",
    update_app: 'Update the Tarvelo app to finish signing up.',
  },

  statement: {
    range_invalid: 'The start date must be on or before the end date.',
  },

  stock: {
    batch_invalid: "A batch doesn't belong to the product on its line.",
    branch_inactive: "This branch is deactivated; its stock can't change.",
    branch_not_found: 'Branch not found.',
    insufficient:
      'Only {{available}} of {{product}} batch {{batchNumber}} is at {{locationName}}; {{quantity}} needed.',
    insufficient_line:
      'Only {{available}} of {{product}} batch {{batch}} is at {{location}}; {{needed}} needed.',
    insufficient_sellable:
      'Line {{line}}: only {{available}} {{unit}} of {{product}} can be sold here (unexpired).',
    location_inactive: "Location {{locationName}} is deactivated; stock can't be put there.",
    location_invalid: "A stock location isn't in this branch.",
    movement_type_invalid: 'Unknown movement type.',
    no_lines: 'Nothing to post.',
    product_required: 'Choose a product.',
    quantity_invalid: 'Quantities must be non-zero with at most 3 decimals.',
    within_days_invalid: 'Choose 0–730 days.',
  },

  substitution_group: {
    already_approved: 'This group is already approved.',
    duplicate_product: 'List each product once.',
    inactive: 'Reactivate the group before approving it.',
    members_invalid: 'A group has {{minMembers}} to {{maxMembers}} products.',
    name_required: 'Group name is required.',
    name_too_long: 'Group name must be at most {{maxLength}} characters.',
    not_found: 'Substitution group not found.',
  },

  supplier: {
    address_state_mismatch: "The address must be in the supplier's state.",
    email_invalid: 'Enter a valid email address.',
    gstin_invalid: 'The GSTIN is not valid. Check it for a typing mistake.',
    gstin_taken: "GSTIN {{gstin}} already belongs to supplier '{{other}}'.",
    name_required: 'Supplier name is required.',
    name_too_long: 'Supplier name must be at most {{maxLength}} characters.',
    not_found: 'Supplier not found.',
    payment_terms_invalid: 'Payment terms must be 0–{{maxPaymentTermsDays}} days.',
    phone_invalid: 'Enter a phone number with 10 to 15 digits, e.g. 98200 12345.',
    state_mismatch: "The GSTIN is registered in state {{state}}; the supplier's state must match it.",
    state_required: "Choose the supplier's state (needed to charge the right GST on purchases).",
  },

  supplier_ledger: {
    amount_invalid: 'A supplier account entry needs an amount in rupees and paise.',
    direction_invalid: "A {{type}} entry can't go that way.",
    opening_date_future: "The opening balance date can't be in the future.",
    opening_exists: '{{supplierName}} already has an opening balance.',
  },

  supplier_payment: {
    already_cancelled: 'This payment is already cancelled.',
    amount_invalid: 'Enter the amount paid in rupees and paise.',
    date_future: "The payment date can't be in the future.",
    exceeds_balance:
      '₹{{requestAmount}} is more than the ₹{{max}} owed to {{supplierName}}. Confirm to record the extra as an advance.',
    method_invalid: "{{methodName}} can't be used to pay a supplier.",
    not_found: 'Supplier payment not found.',
    reason_required: 'Reason is required.',
    reason_too_long: 'Reason must be at most {{maxLength}} characters.',
    reference_required: 'Enter the reference (UTR or cheque number) for this payment method.',
  },

  tax_import: {
    file_name_required: 'File name is required.',
    file_name_too_long: 'File name must be at most {{maxLength}} characters.',
    source_required: 'Source is required.',
    source_too_long: 'Source must be at most {{maxLength}} characters.',
    verified_by_required: 'Verified by is required.',
    verified_by_too_long: 'Verified by must be at most {{maxLength}} characters.',
    verified_on_invalid: 'Verification date must be a past date.',
  },

  transfer: {
    batch_invalid: "Line {{number}}: that batch isn't of this product.",
    destination_invalid: 'Choose an active location of the right branch for each line.',
    destination_required: 'Line {{lineNumber}}: choose where the stock goes.',
    interstate:
      "Transfers to a branch in another state are taxable supplies and need a tax invoice; they aren't supported as stock transfers.",
    lines_invalid: 'A transfer needs 1–{{maxLines}} lines.',
    not_found: 'Transfer not found.',
    not_in_transit: 'This transfer is already {{status}}.',
    quantity_invalid: 'Line {{lineNumber}}: enter a quantity above 0 (at most 3 decimals).',
    same_location: 'Line {{lineNumber}}: the stock is already there.',
    source_invalid: 'Line {{number}}: the stock must come from a location of the sending branch.',
  },

  user: {
    assignment_outside_scope: "You can't give access to those branches.",
    branch_not_found: "One or more branches don't exist.",
    cannot_modify_self: "You can't change your own access. Ask another administrator.",
    display_name_required: 'Display name is required.',
    display_name_too_long: 'Display name must be at most {{maxLength}} characters.',
    last_owner: 'At least one active owner must remain in the organization.',
    outside_scope: 'This user is outside the branches you manage.',
    privilege_escalation: "You can't grant the {{roleName}} role because it has permissions you don't hold.",
    role_not_found: "One or more roles don't exist.",
    role_reserved: 'Super Admin is reserved for the Tarvelo team. Give Pharmacy Owner instead.',
    username_invalid:
      "Username must be {{usernameMinLength}}–{{usernameMaxLength}} characters: letters, digits, '.', '_' or '-'.",
  },

  validation: {
    aRegisterCoversAtMostA: 'A register covers at most a year.',
    anAdvanceHasNoDueDate: 'An advance has no due date.',
    anotherRowOfThisProductSays: 'Another row of this product says "{{schedule}}".',
    atMost10Payments: 'At most 10 payments.',
    atMost10Refunds: 'At most 10 refunds.',
    atMost50RoleAssignments: 'At most 50 role assignments.',
    atMostIngredients: 'At most {{maxIngredients}} ingredients.',
    atMostLines: 'At most {{maxLines}} lines.',
    atMostOtherSpellings: 'At most {{maxAliases}} other spellings.',
    batchHasAlreadyExpired: "Line {{number}}: batch {{batchNumber}} has already expired; don't receive it.",
    branchCodeMustBe110: 'Branch code must be 1–10 letters or digits.',
    choose2To50DifferentProducts: 'Choose 2 to 50 different products.',
    choose46Or8Digits: 'Choose 4, 6 or 8 digits.',
    chooseAValidState: 'Choose a valid state.',
    chooseAnExistingBatchOrEnter: 'Choose an existing batch or enter a new one.',
    chooseAnHsnCodeAManufacturer: 'Choose an HSN code, a manufacturer or a shelf code to set.',
    chooseAtMostProductsAtA: 'Choose at most {{maxProducts}} products at a time.',
    chooseEachProductOnce: 'Choose each product once.',
    chooseOneOfItsPacks: "Line {{n}}: choose one of {{productName}}'s packs.",
    chooseOneOfTheseLanguages: 'Choose one of these languages: {{list}}.',
    chooseTheStateOfAnUnregistered: 'Choose the state of an unregistered supplier.',
    comesAsNotAs: '{{product}} comes as {{packs}}, not as {{pack}}.',
    contextIsProductsOrderOrLeft: "Context is 'products', 'order' or left out.",
    eachProductCanBeListedOnly: 'Each product can be listed only once.',
    earlierMessagesMustAlternateQuestionAnd:
      'Earlier messages must alternate question and answer, starting with a question.',
    email: 'Enter a valid email address.',
    enterA10DigitMobileNumber: 'Enter a 10-digit mobile number starting with 6, 7, 8 or 9, e.g. 98200 12345.',
    enterAPhoneNumberWith10: 'Enter a phone number with 10 to 15 digits, e.g. 98200 12345.',
    enterThe6DigitCodeFrom: 'Enter the 6-digit code from the email.',
    enterTheExpiryAsOnThe: 'Enter the expiry as on the pack, e.g. 08/2027.',
    enum: "{{propertyName}} isn't one of the allowed values.",
    exactLength: '{{propertyName}} must be exactly {{maxLength}} characters.',
    excelHasNoValue: 'Excel shows {{written}} here in place of a value.',
    exclusiveBetween: '{{propertyName}} must be between {{from}} and {{to}}.',
    exemptNilRatedAndNonGst: 'Exempt, nil-rated and non-GST supplies have no rate.',
    expiredSinceTheDraft:
      'Line {{lineNumber}}: batch {{batchNumber}} expired after this draft was saved; remove it before posting.',
    giveBothTheGstTreatmentAnd: 'Give both the GST treatment and rate, or neither (to use the tax master).',
    greaterThan: '{{propertyName}} must be more than {{comparisonValue}}.',
    greaterThanOrEqual: '{{propertyName}} must be {{comparisonValue}} or more.',
    gstRegistrationsStartFrom1July: 'GST registrations start from 1 July 2017 or later.',
    gstinCheckCharacterDoesnTMatch: "GSTIN check character doesn't match. Check for a typing mistake.",
    gstinMustBe15Characters2:
      "GSTIN must be 15 characters: 2-digit state code, 10-character PAN, entity number, 'Z', check character.",
    hasNoVerifiedGstRate:
      '{{product}} has no verified GST rate in the tax master. Give it an HSN code with a rate first.',
    hasNoReorderSuggestionNow:
      '{{product}} has no current reorder suggestion at this branch. Add it to a purchase order by hand.',
    hasRightsThatYouDonT: "{{name}} has rights that you don't have. Ask somebody who has them too.",
    hsnCodeMustBe24: 'HSN code must be 2, 4, 6 or 8 digits.',
    inclusiveBetween: '{{propertyName}} must be from {{from}} to {{to}}.',
    invalidGstin: 'Invalid GSTIN.',
    isAlreadyInTheCatalog: '{{product}} is already in the catalog.',
    isInTheCatalogWith: '{{product}} is in the catalog with "{{value}}".',
    isCountedIn: '{{product}} is counted in {{unit}}.',
    isNotADate: '{{written}} is not a date.',
    isNotAGstStateCode: "'{{gstin}}' is not a GST state code.",
    isNotANumber: '{{written}} is not a number.',
    howManyAreInAPack: 'How many are in a pack “{{pack}}”?',
    isNoneOf: '{{written}} is none of these: {{values}}.',
    isnTInYourProducts: "{{item}} isn't in your products.",
    leaveTheContentOutToKeep: 'Leave the content out to keep it, or send the new text.',
    length: '{{propertyName}} must be {{minLength}} to {{maxLength}} characters.',
    lengthMustBe0ContinuousRoll: 'Length must be 0 (continuous roll) or {{minLengthMm}}–{{maxLengthMm}} mm.',
    lessThan: '{{propertyName}} must be less than {{comparisonValue}}.',
    lessThanOrEqual: '{{propertyName}} must be {{comparisonValue}} or less.',
    listEachIngredientOnce: 'List each ingredient once.',
    manufacturerIsnTInTheCatalog: "Manufacturer {{name}} isn't in the catalog.",
    maximumLength: '{{propertyName}} can be at most {{maxLength}} characters.',
    mayBeBoxOrStrip: '{{pack}} may be the box or one of its strips: {{product}} comes as {{packs}}.',
    minimumLength: '{{propertyName}} needs at least {{minLength}} characters.',
    monthMustBeYyyyMm: 'Month must be yyyy-MM.',
    newPasswordMustBeDifferentFrom: 'New password must be different from the current one.',
    noProductHasBarcode:
      'No product has barcode {{code}}. Search by name, or add the barcode to the product.',
    notEmpty: '{{propertyName}} is required.',
    passwordIsTooRepetitive: 'Password is too repetitive.',
    passwordMustBeAtLeastCharacters: 'Password must be at least {{minLength}} characters.',
    passwordMustBeAtMostCharacters: 'Password must be at most {{maxLength}} characters.',
    passwordMustNotContainTheUsername: 'Password must not contain the username.',
    pinCodeMustBe6Digits: "PIN code must be 6 digits and can't start with 0.",
    precisionScale:
      '{{propertyName}} can have at most {{expectedPrecision}} digits, {{expectedScale}} of them after the point.',
    predicate: "{{propertyName}} isn't valid.",
    recordWhoConfirmedThatEInvoicing:
      'Record who confirmed that e-invoicing applies (e.g. your GST professional and the date).',
    regularExpression: "{{propertyName}} isn't in the right format.",
    sayWhereTheDataComesFrom:
      "Say where the data comes from (e.g. the distributor's product list and its date).",
    sayWhereTheRatesComeFrom:
      "Say where the rates come from (e.g. your GST practitioner's rate sheet and its date).",
    searchIsNotAvailableHereFilter: 'Search is not available here; filter by segment or churn risk.',
    sendAtMostEarlierMessages: 'Send at most {{maxHistoryTurns}} earlier messages.',
    shelfCodeCanHaveOnlyLetters:
      'Shelf code can have only letters, digits, spaces, dots, slashes and dashes, up to 20 characters.',
    taxableSuppliesNeedARateAbove: 'Taxable supplies need a rate above 0%.',
    theEndDateMustBeOn: 'The end date must be on or after the start date.',
    theFileHasRows: 'The file has {{rows}} rows; {{maxRows}} can be imported at once.',
    thePhotoMustBeAtMost: 'The photo must be at most {{maxBytes}} MB.',
    thePhotoMustBeAtMost2: 'The photo must be at most {{maxImageBytes}} MB.',
    theLettersOfAreLost:
      'The letters of this name are lost: {{name}}. Export the list as an Excel file, which keeps Hindi, or type the name there.',
    theRecordingMustBeAtMost: 'The recording must be at most {{maxSeconds}} seconds.',
    theSpreadsheetHasRoundedThisBarcode:
      'The spreadsheet has rounded this barcode to {{code}}. Write it as text there.',
    theUsernameIsTaken: 'This username is taken. Choose another one.',
    unknownPermission: "Unknown permission '{{propertyValue}}'.",
    usernameMayContainLettersDigitsAnd: "Username may contain letters, digits, '.', '_' and '-'.",
    youHaveProductsCalled: 'You have {{products}} products called {{name}}. Keep one of them.',
  },

  voice: {
    unavailable:
      'Voice input is not set up on this server yet. Type instead, or ask your administrator to install the speech model.',
  },
};
