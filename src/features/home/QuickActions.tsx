/*
 * Offers shortcuts to common tasks as a grid of tiles. A fixed table lists the candidates in order
 * of preference; rendering keeps those the user is allowed and whose screen exists, then cuts the
 * list to what suits the window. A tile press opens the route from its table entry. If nothing is
 * left, the section disappears.
 */
import { FEATURES } from '@/api/config';
import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { useResponsive } from '@/components/layout/useResponsive';
import { FadeInView } from '@/components/motion/FadeInView';
import { staggerDelay } from '@/components/motion/Stagger';
import { useT } from '@/i18n/useLanguage';
import { openScreen, useHasScreen } from '@/navigation/openScreen';
import type { RouteName } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import type { ToneName } from '@/theme/tones';

type Can = (permission: string) => boolean;

interface QuickAction {
  /**
   * Serves as the React key and as the end of the tile's test ID. It may differ from the text
   * name, as with 'low-stock' and 'lowStock'.
   */
  key: string;
  /** The action's name in the texts. */
  text: 'invoices' | 'customers' | 'receive' | 'lowStock' | 'counts' | 'assistant';
  icon: string;
  tone: ToneName;
  /**
   * Receives the permission check and the state of the AI provider, which is null when it isn't
   * known to be there or not.
   */
  allowed: (can: Can, aiProvider: boolean | null) => boolean;
  route: RouteName;
}

/**
 * Builds a rule for the common case of a single permission. The returned function takes just the
 * check and ignores the provider state it is also called with.
 */
const needs = (permission: string) => (can: Can) => can(permission);

/**
 * The order is a ranking: when more actions are allowed than fit, the later ones are dropped.
 */
const QUICK_ACTIONS: readonly QuickAction[] = [
  {
    key: 'invoices',
    text: 'invoices',
    icon: 'receipt-text-outline',
    tone: 'green',
    allowed: needs('sales.view'),
    route: 'Invoices',
  },
  {
    key: 'customers',
    text: 'customers',
    icon: 'account-group-outline',
    tone: 'rose',
    allowed: needs('customers.view'),
    route: 'Customers',
  },
  {
    key: 'receive',
    text: 'receive',
    icon: 'truck-delivery-outline',
    tone: 'indigo',
    allowed: needs('purchases.create'),
    route: 'ReceiptForm',
  },
  {
    key: 'low-stock',
    text: 'lowStock',
    icon: 'arrow-down-bold',
    tone: 'teal',
    allowed: needs('inventory.view'),
    route: 'LowStock',
  },
  {
    key: 'counts',
    text: 'counts',
    icon: 'clipboard-list-outline',
    tone: 'plum',
    allowed: needs('inventory.view'),
    route: 'Counts',
  },
  {
    key: 'assistant',
    text: 'assistant',
    icon: 'robot-outline',
    tone: 'green',
    // Only an outright false hides the assistant here; null lets it through, provided the feature
    // is switched on and the user has the permission.
    allowed: (can, aiProvider) => FEATURES.askTarvelo && can('ai.assistant') && aiProvider !== false,
    route: 'Assistant',
  },
];

interface QuickActionsProps {
  /** Says under each label what it is for. */
  descriptions?: boolean;
  /**
   * Without it the tiles appear at once; with it they fade in, delayed by their place among the
   * page's sections.
   */
  enterIndex?: number;
}

const NARROWEST_TILE = 152;

/** The ways into the day's work, as far as the user may go them. */
export function QuickActions({ descriptions = false, enterIndex }: QuickActionsProps) {
  const t = useT();
  const { can, aiProvider } = useAuth();
  const { sizeClass } = useResponsive();
  const hasScreen = useHasScreen();
  const isPhone = sizeClass === 'compact';
  // Filtering comes before cutting, so a forbidden action never uses up a place. On a phone, a
  // user allowed everything but invoices gets customers, receive, low stock and counts.
  const actions = QUICK_ACTIONS.filter(
    ({ allowed, route }) => allowed(can, aiProvider) && hasScreen(route),
  ).slice(0, isPhone ? 4 : 6);
  // Returning nothing, rather than an empty grid, keeps an animated but blank block off the page.
  if (actions.length === 0) return null;

  return (
    <FadeInView enabled={enterIndex !== undefined} delay={staggerDelay(enterIndex ?? 0)}>
      <ResponsiveGrid minItemWidth={NARROWEST_TILE} maxColumns={isPhone ? 2 : 3}>
        {actions.map(({ key, text, icon, tone, route }) => (
          <QuickActionTile
            key={key}
            icon={icon}
            tone={tone}
            label={t(`home.actions.${text}.label`)}
            description={descriptions ? t(`home.actions.${text}.description`) : undefined}
            onPress={() => openScreen(route)}
            testID={`home-action-${key}`}
          />
        ))}
      </ResponsiveGrid>
    </FadeInView>
  );
}
