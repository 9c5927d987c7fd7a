/*
 * Supplies the English sentences by which localizeError recognises a failure and reads its values.
 * That module calls serverSentences once, keeps the result, and compiles each sentence into a
 * pattern anchored at both ends; a slot becomes a named group, and its value fills the placeholder
 * of the same name in the Hindi text. A code that is absent here is recognised by its English text
 * alone. Slot names also choose the word list in serverWords, so renaming one can change both the
 * filling and the translation of a value.
 */
import { CATALOGS, type TextKey } from './catalogs';

/**
 * Works through the union of text keys one by one: "errors.sales.total_changed" gives
 * "sales.total_changed", while a key outside the errors, such as "common.actions.cancel", gives
 * never and drops out.
 */
type CodeOf<Key> = Key extends `errors.${infer Code}` ? Code : never;

/** The server's code for a failure; the text of the failure has the same key among the errors. */
export type ErrorCode = CodeOf<TextKey>;

/**
 * The rest kind also matches an empty string and line breaks, so whatever the server says, or
 * nothing at all, is replaced by the text of the code. "Database is locked." under server_error is
 * thus captured whole as the sentence, and shows up only if the text has a placeholder of that
 * name.
 */
const WHATEVER_IT_SAYS = ['{{sentence:rest}}'];

/**
 * Shared by the image codes of barcodes, labels and prescriptions. The type slot names no kind, so
 * it takes any run of at least one character; an image format that is in none of the word lists
 * for "type" stays as the server wrote it.
 */
const WRONG_IMAGE = [
  'Send a JPEG or PNG photo.',
  'The data is not a {{type}} image.',
  'The photo is not valid base64 data.',
];

/**
 * Stands beside the catalogue's own text on image size, so a photo with too many pixels is
 * recognised under the same code as one with too many bytes. "At most 4000 pixels on a side and 12
 * megapixels" would give maxSide 4000 and maxPixels 12.
 */
const TOO_MANY_PIXELS =
  'The photo must be at most {{maxSide}} pixels on a side and {{maxPixels}} megapixels.';

/**
 * The server's sentences for those codes whose English text differs from them. "{{name}}" stands for any
 * value, "{{name:kind}}" for one of the kinds in `localizeError.ts`. A browser has the English texts only
 * once they are needed.
 */
export function serverSentences(): Partial<Record<ErrorCode, readonly string[]>> {
  // Wordings that the catalogue already has are taken from it, not typed again, so that a reworded
  // English text and its pattern stay the same. The server must then send that wording too, or the
  // sentence no longer matches.
  const { duplicate, label, reorder, user, validation } = CATALOGS.en.errors;
  // The three ways in which a GSTIN can be refused, shared by customers, suppliers and
  // registrations. Because they are validation messages and the list has more than one entry,
  // localizeError prefers the exact message over the general text of the code.
  const WRONG_GSTIN = [
    validation.isNotAGstStateCode,
    validation.gstinCheckCharacterDoesnTMatch,
    validation.gstinMustBe15Characters2,
  ];
  // The first sentence that matches supplies the values, so a broad one must not stand before a
  // narrower one. A slot name may occur only once in a sentence, since it becomes a group name in
  // the pattern. For sales.total_changed, "The bill is now ₹1,250.50 (was ₹1,200): stock changed."
  // gives now 1,250.50, was 1,200, and more the remainder. In count.incomplete the ending slot
  // absorbs English grammar: "3 batches have not" gives uncounted 3 and ending "es have". Single
  // braces, as in {BRANCH}, are matched literally.
  return {
    concurrency_conflict: WHATEVER_IT_SAYS,
    internal_error: WHATEVER_IT_SAYS,
    network_error: WHATEVER_IT_SAYS,
    no_result: WHATEVER_IT_SAYS,
    not_found: WHATEVER_IT_SAYS,
    rate_limited: WHATEVER_IT_SAYS,
    server_error: WHATEVER_IT_SAYS,
    timeout: WHATEVER_IT_SAYS,
    'auth.account_locked': WHATEVER_IT_SAYS,
    'auth.branch_unavailable': WHATEVER_IT_SAYS,
    'auth.current_password_incorrect': WHATEVER_IT_SAYS,
    'auth.forbidden': WHATEVER_IT_SAYS,
    'auth.invalid_credentials': WHATEVER_IT_SAYS,
    'auth.invalid_refresh_token': WHATEVER_IT_SAYS,
    'auth.permission_denied': WHATEVER_IT_SAYS,
    'auth.refresh_token_reused': WHATEVER_IT_SAYS,
    'auth.unauthenticated': WHATEVER_IT_SAYS,
    'branch.required': WHATEVER_IT_SAYS,
    'sales.credit_disabled': WHATEVER_IT_SAYS,
    'sales.credit_needs_customer': WHATEVER_IT_SAYS,
    'sales.prescription_required': WHATEVER_IT_SAYS,
    'sales.tendered_invalid': WHATEVER_IT_SAYS,

    'count.incomplete': ['{{uncounted}} batch{{ending}} not been counted yet. Enter 0 for any not found.'],
    'document_numbering.type_invalid': ['Choose a document type.'],
    'platform.admin_not_found': ["No platform administrator is named '{{username}}'."],
    'platform.not_migrated': ["The platform organization doesn't exist yet. Run 'migrate' first."],
    'print.width_invalid': ['Receipt width must be {{min}}–{{max}} characters.'],
    'receipt.duplicate_invoice': [
      'Invoice {{supplierInvoiceNumber}} from this supplier is already entered{{otherNumber}}.',
    ],
    'receipt.warnings_unaccepted': [
      'Check {{warningsCount}} warning{{ending}} on this receipt, then post again accepting them.',
    ],

    'sales.batch_expired': ["Line {{line:number}}: batch {{batch:text}} has expired and can't be sold."],
    'sales.credit_limit_exceeded': [
      '{{name:text}} can take ₹{{available:amount}} more on credit (limit ₹{{limit:amount}}, owing ₹{{owing:amount}}){{more:rest}}',
    ],
    'sales.customer_inactive': ['{{name:text}} is deactivated.'],
    'sales.discount_above_limit': [
      'Line {{line:number}}: {{discount:percentage}}% is above your discount limit of {{limit:percentage}}%{{more:rest}}',
    ],
    'sales.loose_not_allowed': ['Line {{line:number}}: {{name:text}} is sold in whole packs only.'],
    'sales.payment_reference_required': ['Enter the reference for the {{method:text}} payment.'],
    'sales.payments_mismatch': ['Payments add up to ₹{{paid:amount}}; the bill is ₹{{bill:amount}}.'],
    'sales.product_inactive': ['Line {{line:number}}: {{name:text}} is deactivated.'],
    'sales.total_changed': ['The bill is now ₹{{now:amount}} (was ₹{{was:amount}}){{more:rest}}'],
    'stock.insufficient_line': [
      'Only {{available:quantity}} of {{product:text}} batch {{batch:text}} is at {{location:text}}; {{needed:quantity}} needed.',
    ],
    'stock.insufficient_sellable': [
      'Line {{line:number}}: only {{available:quantity}} {{unit:word}} of {{product:text}} can be sold here (unexpired).',
    ],

    'assistant.argument_invalid': [
      'month must be yyyy-MM.',
      '{{name}} is required (yyyy-MM-dd).',
      '{{name}} must be a date written yyyy-MM-dd.',
    ],
    'assistant.quota_exceeded': [
      "The assistant's daily limit for the business has been reached. Try again tomorrow.",
      "You've asked {{byUser}} questions in the last hour. Try again later.",
    ],
    'auth.org_wide_required': [
      'Only organization-wide administrators can change discount limits.',
      'Only organization-wide administrators can do this.',
    ],
    'auth.password_policy': [
      validation.passwordIsTooRepetitive,
      validation.passwordMustBeAtLeastCharacters,
      validation.passwordMustBeAtMostCharacters,
      validation.passwordMustNotContainTheUsername,
    ],
    'barcode.image_invalid': WRONG_IMAGE,
    'barcode.image_too_large': [label.image_too_large, TOO_MANY_PIXELS],
    'barcode.not_found': ['Barcode not found on this product.', validation.noProductHasBarcode],
    'count.batch_invalid': ['That batch belongs to another product.', "That batch isn't of this product."],
    'customer.gstin_invalid': WRONG_GSTIN,
    duplicate: [duplicate, validation.theUsernameIsTaken],
    'document.content_required': [
      'The document has no text to search: only headings, rules or blank lines.',
      'The document has no text.',
    ],
    'document_numbering.prefix_clash': [
      'Another numbering already issues {{type}} numbers with prefix {{prefix}} in {{yearCode}}. Retire one of them.',
      'Prefix {{prefix}} is already used for {{documentType}} this year. Include {BRANCH} or choose another prefix.',
    ],
    'gst_registration.gstin_invalid': WRONG_GSTIN,
    'ingredient.not_found': ['Ingredient not found.', 'Line {{n}}: ingredient not found.'],
    'label.image_invalid': WRONG_IMAGE,
    'location.parent_inactive': [
      'Activate the location it sits in first.',
      'Choose an active location to put it in.',
    ],
    'prescription.ai_not_configured': [
      "No AI provider is set up on this server, so prescription text or photos can't be sent to one.",
      'No AI provider is set up on this server. Read the prescription on the device.',
    ],
    'prescription.image_invalid': [...WRONG_IMAGE, 'Send a JPEG, PNG, GIF or WebP photo.'],
    'prescription.image_too_large': [label.image_too_large, TOO_MANY_PIXELS],
    'printer_profile.margin_invalid': [
      'Margins leave less than {{minPrintableMm}} mm to print on.',
      'Margins must be 0–{{maxMarginMm}} mm.',
    ],
    'product.pack_inactive': [
      "A retired pack can't be the default.",
      'Barcodes can only point at a pack in use.',
    ],
    'product.pack_name_taken': ["This product already has a pack called '{{packName}}'."],
    'receipt.batch_expired': [validation.expiredSinceTheDraft, validation.batchHasAlreadyExpired],
    'receipt.not_draft': [
      'This receipt is already {{receiptStatus}}.',
      "This receipt is {{status}} and can't be changed.",
    ],
    'receipt.pack_invalid': ['Line {{number}}: choose the pack received.', validation.chooseOneOfItsPacks],
    'reorder.not_suggested': [reorder.not_suggested, validation.hasNoReorderSuggestionNow],
    'report.period_invalid': [validation.theEndDateMustBeOn, "The period can't end after today."],
    'role.privilege_escalation': [
      'You can only set discount limits up to your own ({{own}}%).',
      "You can't grant or remove '{{missing}}' because you don't hold it for all branches.",
    ],
    'supplier.gstin_invalid': WRONG_GSTIN,
    'transfer.destination_invalid': [
      'Line {{key}}: choose an active location of the receiving branch.',
      'Line {{number}}: choose an active location of this branch.',
    ],
    'user.assignment_outside_scope': [
      'Only organization-wide administrators can grant access to all branches.',
      "You don't manage users at that branch.",
    ],
    'user.outside_scope': [user.outside_scope, validation.hasRightsThatYouDonT],
  };
}
