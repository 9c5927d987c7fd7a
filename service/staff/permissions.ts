/** Everything that a person can be allowed to do in a pharmacy. */
export const PERMISSIONS = {
  'users.view': 'View users and their roles',
  'users.manage': 'Create, edit, deactivate users and assign roles',
  'roles.manage': 'Create and edit custom roles',
  'branches.view': 'View branches',
  'branches.manage': 'Create and edit branches',
  'settings.manage': 'Change business settings (GST, invoice series, payment methods, printers)',
  'catalog.view': 'View the medicine catalog',
  'catalog.manage': 'Create and edit medicines, packs and barcodes',
  'catalog.substitutes.manage':
    "Confirm medicines' structured composition and curate and approve substitution groups (pharmacist)",
  'suppliers.view': 'View suppliers',
  'suppliers.manage': 'Create and edit suppliers',
  'purchases.view': 'View purchase orders and goods receipts',
  'purchases.create': 'Create purchase orders and goods receipts',
  'purchases.approve': 'Approve goods receipts into stock and purchase returns',
  'purchases.payments': 'Record and cancel supplier payments and set supplier opening balances',
  'inventory.view': 'View stock, batches and locations',
  'inventory.adjust': 'Request stock adjustments',
  'inventory.adjust.approve': 'Approve stock adjustments',
  'inventory.transfer': 'Transfer stock between locations and branches',
  'inventory.count': 'Perform physical stock counts',
  'inventory.locations.manage': 'Set up stock locations (rooms, racks, shelves, bins)',
  'sales.view': 'View sales invoices',
  'sales.create': 'Create sales invoices',
  'sales.discount.override': 'Give discounts above the standard limit',
  'sales.credit.override': "Allow a credit sale above the customer's credit limit",
  'sales.cancel': 'Cancel posted invoices',
  'sales.prescription.dispense':
    'Confirm Schedule H, H1 and X medicines read from a prescription, voice or a suggestion (pharmacist)',
  'returns.create': 'Create sales returns',
  'returns.approve': 'Approve sales returns and refunds',
  'customers.view': 'View customers',
  'customers.manage': 'Create and edit customers',
  'reports.view': 'View operational reports',
  'reports.financial': 'View financial reports (margins, valuation, balances)',
  'gst.reports': 'View and export GST reports',
  'audit.view': 'View audit history',
  'ai.assistant': 'Ask the read-only business assistant about sales, stock and balances',
  'ai.forecast':
    'See sales and demand forecasts, reorder suggestions and (with View operational reports) business summaries for a branch',
  'ai.customer_insights': 'See customer purchase segments and churn risk (names also need View customers)',
  'ai.documents.manage': 'Upload and manage the documents (SOPs, policies) the assistant searches and cites',
};

/** What only the people who run the service for all pharmacies can do. */
export const PLATFORM_PERMISSIONS = {
  'platform.organizations.manage': 'Provision, block and unblock pharmacies',
  'platform.retention.run': 'Run data retention and its legal holds',
  'platform.retention.restore': 'Restore archived records',
};

/** Only the Super Admin role holds it, and no list of permissions shows it. */
export const SYSTEM_ADMIN = 'system.admin';

/**
 * Any permission that code may name, taken from the keys of both lists plus the one that stands
 * outside them. An entry added to either list widens this type by itself, and a misspelt name such
 * as sales.veiw fails to compile. SYSTEM_ADMIN has to be added by name because it is a key of
 * neither list. The type is gone at run time, so it doesn't check a text that comes from a request
 * or a data file, and Object.keys gives plain strings that need a cast to it.
 */
export type Permission = keyof typeof PERMISSIONS | keyof typeof PLATFORM_PERMISSIONS | typeof SYSTEM_ADMIN;
