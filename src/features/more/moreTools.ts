/*
 * Lists the parts of the app that have no section tab, each with its route and a test of whether a
 * session may see it. The tests are plain functions of the auth value and keep nothing, so they
 * have to be run again when the session or the branch changes. Texts are found through `toolText`,
 * which derives their translation keys from a tool's key.
 */
import { FEATURES } from '@/api/config';
import { canOpenSetup } from '@/features/setup/home/setupSections';
import type { TextKey } from '@/i18n/translate';
import { isPlatformAdmin } from '@/session/access';
import type { AuthValue } from '@/session/useAuth';

type ToolKey =
  | 'purchasing'
  | 'suppliers'
  | 'customers'
  | 'deliveries'
  | 'reports'
  | 'forecasts'
  | 'assistant'
  | 'substitutes'
  | 'documents'
  | 'setup'
  | 'retention'
  | 'platform';

/** A part of the app without a section tab of its own. */
export interface MoreTool {
  key: ToolKey;
  route: string;
  allowed: (auth: AuthValue) => boolean;
}

/** The branch has an AI provider, as far as anybody knows. */
const mayHaveAi = ({ aiProvider }: AuthValue) => aiProvider !== false;

/** The parts of the app without a section tab, in the order of their tiles. */
export const MORE_TOOLS: readonly MoreTool[] = [
  { key: 'purchasing', route: 'Purchasing', allowed: ({ can }) => can('purchases.view') },
  { key: 'suppliers', route: 'Suppliers', allowed: ({ can }) => can('suppliers.view') },
  { key: 'customers', route: 'Customers', allowed: ({ can }) => can('customers.view') },
  {
    key: 'deliveries',
    route: 'Deliveries',
    // The permission alone is not enough: while no branch is chosen, `branch` is null and the tool
    // is not allowed.
    allowed: ({ branch, can }) => branch !== null && can('sales.view'),
  },
  {
    key: 'reports',
    route: 'Reports',
    // One of the three permissions is enough, but `gst.reports` is asked of `canOrgWide` and the
    // other two of `can`.
    allowed: ({ can, canOrgWide }) =>
      can('reports.financial') || canOrgWide('gst.reports') || can('reports.view'),
  },
  {
    key: 'forecasts',
    route: 'Forecasts',
    allowed: ({ branch, can }) => branch !== null && can('ai.forecast'),
  },
  {
    key: 'assistant',
    route: 'Assistant',
    // Only an `aiProvider` of exactly false rules the tool out here; a value that is still unknown
    // lets it through.
    allowed: (auth) => FEATURES.askTarvelo && auth.can('ai.assistant') && mayHaveAi(auth),
  },
  { key: 'substitutes', route: 'Substitutes', allowed: ({ can }) => can('catalog.substitutes.manage') },
  {
    key: 'documents',
    route: 'Documents',
    allowed: (auth) => auth.canOrgWide('ai.documents.manage') && mayHaveAi(auth),
  },
  {
    key: 'setup',
    route: 'Setup',
    allowed: canOpenSetup,
  },
  {
    key: 'retention',
    route: 'RetentionInfo',
    // Platform admins are turned away here and let into `platform` below, so nobody is allowed
    // both.
    allowed: ({ can, user }) => can('audit.view') && !isPlatformAdmin(user),
  },
  { key: 'platform', route: 'PlatformHome', allowed: ({ user }) => isPlatformAdmin(user) },
];

/**
 * `toolText('setup', 'short')` gives `navigation.more.tools.setup.short`, so a new tool key needs
 * texts under that path.
 */
export function toolText(key: ToolKey, leaf: 'label' | 'short' | 'description'): TextKey {
  return `navigation.more.tools.${key}.${leaf}`;
}
