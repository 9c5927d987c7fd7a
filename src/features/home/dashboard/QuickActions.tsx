/*
 * Draws the shortcut tiles from a shared list of actions. Permissions, the AI provider's state and
 * the existence of each target screen narrow the list, and the window size then limits how many
 * remain and in how many columns. Pressing a tile opens its route.
 */
import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { useResponsive } from '@/components/layout/useResponsive';
import { FadeInView } from '@/components/motion/FadeInView';
import { staggerDelay } from '@/components/motion/Stagger';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import { useHasScreen } from '@/navigation/useHasScreen';
import { useAuth } from '@/session/useAuth';

import { QUICK_ACTIONS } from './homeActions';

interface QuickActionsProps {
  /** Says under each label what it is for. */
  descriptions?: boolean;
  /**
   * Also serves as the switch for the entrance: left out, the fade is off and the delay is
   * computed for place 0.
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
  // The cut comes last, so it counts only usable actions: of five that pass, a phone shows the
  // first four and a larger window all five.
  const actions = QUICK_ACTIONS.filter(
    ({ allowed, route }) => allowed(can, aiProvider) && hasScreen(route),
  ).slice(0, isPhone ? 4 : 6);
  // A user with no usable action gets no grid at all.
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
