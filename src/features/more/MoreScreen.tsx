/*
 * Puts together the profile, the permitted tools, the language, the account links and the sign-out
 * row, in two columns on an expanded window and in one otherwise. The session from `useAuth` feeds
 * the profile and decides which tools appear, and the tiles and the password row lead on through
 * `navigation`. Choosing a branch and signing out happen in overlays, which are handed a ref to
 * the row that opened them so that focus can return there.
 */
import { useRef, useState } from 'react';
import { Linking, Pressable, StyleSheet, View } from 'react-native';

import { ACCOUNT_DELETION_URL, APP_VERSION, PRIVACY_POLICY_URL } from '@/api/config';
import { AppCard } from '@/components/cards/AppCard';
import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { IconBadge } from '@/components/display/IconBadge';
import { MODULE_META } from '@/components/display/icons';
import { Text } from '@/components/display/Text';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { FadeInView } from '@/components/motion/FadeInView';
import { Stagger } from '@/components/motion/Stagger';
import { useLayoutChange } from '@/components/motion/useMovingValue';
import { BranchPicker } from '@/components/session/BranchPicker';
import { LanguageSwitch } from '@/components/session/LanguageSwitch';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import { useAuth } from '@/session/useAuth';
import { motion } from '@/theme/motion';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { MORE_TOOLS, toolText, type MoreTool } from './moreTools';
import { ProfileCard } from './ProfileCard';
import { SignOutDialog } from './SignOutDialog';

/**
 * Asks for no more of the navigator than `navigate`, so a test can pass a plain object with a
 * mock.
 */
interface MoreScreenProps {
  navigation: { navigate: (route: string) => void };
}

/** Who is signed in, the tools without a tab of their own, the language, the account, and the way out. */
export function MoreScreen({ navigation }: MoreScreenProps) {
  const t = useT();
  const auth = useAuth();
  const { sizeClass } = useResponsive();
  // Kept here, outside the two layouts, so the branch picker stays open when a resized window
  // swaps one layout for the other.
  const [picksBranch, setPicksBranch] = useState(false);
  // Shared by two components: the profile card attaches it to its branch row, and the picker takes
  // it as the place to return focus to.
  const branchRow = useRef<View>(null);
  // A tile needs both a yes from the tool's own `allowed` for this session and a route that
  // `hasScreen` accepts. Filtering keeps the order of `MORE_TOOLS`.
  const tools = MORE_TOOLS.filter((tool) => tool.allowed(auth) && hasScreen(tool.route));
  // A change of permissions makes tiles come and go; the others move to their new places.
  useLayoutChange(tools.map(({ key }) => key).join());
  // Without tools the second column would be empty, so even an expanded window then gets the
  // single column at form width.
  const hasColumns = sizeClass === 'expanded' && tools.length > 0;

  // The sections are built once as elements and placed in whichever layout applies. The layouts
  // have different parents, so switching between them mounts the sections anew and their local
  // state, such as an open sign-out question, starts over.
  const profile = (
    <ProfileCard
      user={auth.user}
      branch={auth.branch}
      canSwitch={auth.branches.length > 1}
      onSwitch={() => setPicksBranch(true)}
      branchRef={branchRow}
    />
  );
  // Becomes `false` when there are no tools, which React renders as nothing, so no header stands
  // above an empty grid.
  const toolSection = tools.length > 0 && (
    <View style={styles.section}>
      <SectionHeader title={t('navigation.more.tools.title')} />
      <ToolGrid tools={tools} maxColumns={sizeClass === 'compact' ? 2 : 3} onOpen={navigation.navigate} />
    </View>
  );
  // An array used as a child needs keys on its elements; the profile and the tool section are
  // placed singly and need none.
  const settings = [
    <LanguageCard key="language" />,
    <AccountLinks key="account" onChangePassword={() => navigation.navigate('ChangePassword')} />,
    <SignOutRow key="signOut" />,
  ];

  // In columns the tools fade in one stagger step after the account side. In a single column
  // `Stagger` wraps the sections, and the tools come between profile and settings.
  return (
    <ScreenContainer testID="more-screen" maxWidth={hasColumns ? 'content' : 'form'}>
      {hasColumns ? (
        <View testID="more-columns" style={styles.columns}>
          <FadeInView style={styles.account}>
            {profile}
            {settings}
          </FadeInView>
          <FadeInView delay={motion.stagger} style={styles.tools}>
            {toolSection}
          </FadeInView>
        </View>
      ) : (
        <Stagger>
          {profile}
          {toolSection}
          {settings}
        </Stagger>
      )}
      <BranchPicker
        visible={picksBranch}
        onDismiss={() => setPicksBranch(false)}
        returnFocusRef={branchRow}
      />
    </ScreenContainer>
  );
}

/**
 * `maxColumns` is an upper limit; the grid itself reports how many columns it uses.
 */
interface ToolGridProps {
  tools: readonly MoreTool[];
  maxColumns: number;
  onOpen: (route: string) => void;
}

/** One tile a tool; side by side on a phone they have room for a few words only. */
function ToolGrid({ tools, maxColumns, onOpen }: ToolGridProps) {
  const t = useT();
  const { sizeClass } = useResponsive();
  // The children are a function because the wording of a tile depends on the column count that the
  // grid settles on.
  return (
    <ResponsiveGrid maxColumns={maxColumns}>
      {({ columns }) =>
        tools.map(({ key, route }) => {
          // Two columns in a compact window give the short text; one column there, or three in a
          // wider window, give the full description. The accessibility hint uses the full
          // description in either case.
          const isShort = columns > 1 && sizeClass === 'compact';
          return (
            <QuickActionTile
              key={key}
              {...MODULE_META[key]}
              label={t(toolText(key, 'label'))}
              description={t(toolText(key, isShort ? 'short' : 'description'))}
              accessibilityHint={t(toolText(key, 'description'))}
              onPress={() => onOpen(route)}
              testID={`${key}-item`}
            />
          );
        })
      }
    </ResponsiveGrid>
  );
}

function LanguageCard() {
  const t = useT();
  const { colors } = useAppTheme();
  return (
    <View style={styles.section}>
      <SectionHeader title={t('common.language.settings')} />
      <AppCard>
        <View style={styles.language}>
          <LanguageSwitch />
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {t('common.language.description')}
          </Text>
        </View>
      </AppCard>
    </View>
  );
}

/** The user's own account: password, privacy, deletion, and the app's version. */
function AccountLinks({ onChangePassword }: { onChangePassword: () => void }) {
  const t = useT();
  // Called while rendering, this returns the press handler, so the page opens on the press and not
  // before. A rejected `openURL` is swallowed, which keeps it from surfacing as an unhandled
  // rejection.
  const openPage = (url: string) => () => void Linking.openURL(url).catch(() => undefined);
  return (
    <ListGroup title={t('navigation.more.account')}>
      <ListRow
        title={t('navigation.more.changePassword')}
        description={t('navigation.more.changePasswordDescription')}
        leading={{ icon: 'form-textbox-password' }}
        chevron
        onPress={onChangePassword}
        testID="change-password-item"
      />
      <ListRow
        title={t('navigation.more.privacy')}
        description={t('navigation.more.privacyDescription')}
        leading={{ icon: 'shield-account-outline' }}
        chevron
        onPress={openPage(PRIVACY_POLICY_URL)}
        testID="privacy-item"
      />
      <ListRow
        title={t('navigation.more.deleteAccount')}
        description={t('navigation.more.deleteAccountDescription')}
        leading={{ icon: 'account-remove-outline' }}
        chevron
        onPress={openPage(ACCOUNT_DELETION_URL)}
        testID="delete-account-item"
      />
      <ListRow
        title={t('navigation.more.about')}
        description={t('navigation.more.aboutDescription', { version: APP_VERSION })}
        leading={{ icon: 'information-outline' }}
      />
    </ListGroup>
  );
}

/** Ends the session on this device, after a question. */
function SignOutRow() {
  const t = useT();
  const { colors } = useAppTheme();
  // Handed to the dialog so that focus can return to this row when the question is dismissed.
  const row = useRef<View>(null);
  // Pressing the row just opens the question; the session is ended from within `SignOutDialog`.
  const [isAsking, setIsAsking] = useState(false);

  // The dialog stays mounted while hidden and is steered by `visible`, so what it keeps in state
  // outlasts a single opening.
  return (
    <>
      <ListGroup>
        <Pressable
          ref={row}
          role="button"
          accessibilityHint={t('navigation.more.signOutHint')}
          android_ripple={{ color: colors.pressedOverlay }}
          onPress={() => setIsAsking(true)}
          testID="sign-out-item"
          style={styles.signOut}
        >
          <IconBadge icon="logout" status="error" />
          <Text variant="bodyLarge" style={{ color: colors.error }}>
            {t('navigation.more.signOut')}
          </Text>
        </Pressable>
      </ListGroup>
      <SignOutDialog visible={isAsking} onDismiss={() => setIsAsking(false)} returnFocusRef={row} />
    </>
  );
}

/**
 * `account` and `tools` share the width left beside the gap as 2 to 3: of 1000 points, 400 and
 * 600. `flex-start` lets both columns keep their own height instead of stretching to the taller
 * one.
 */
const styles = StyleSheet.create({
  columns: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.xl },
  account: { flex: 2, gap: spacing.lg },
  tools: { flex: 3 },
  section: { gap: spacing.sm },
  language: { gap: spacing.md },
  signOut: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.lg,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
  },
});
