/*
 * Builds the More screen from the session: the profile, the permitted tools and the settings are
 * prepared once as elements and then placed in one of two layouts. A wide window with tools gets
 * two columns, anything else a single staggered list. The branch picker lies outside both layouts
 * and is opened from the profile card through picksBranch.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useResponsive } from '@/components/layout/useResponsive';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { Stagger } from '@/components/lists/Stagger';
import { FadeInView } from '@/components/motion/FadeInView';
import { useLayoutChange } from '@/components/motion/useLayoutChange';
import { BranchPicker } from '@/components/session/BranchPicker';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/hasScreen';
import { useAuth } from '@/session/useAuth';
import { motion } from '@/theme/motion';
import { spacing } from '@/theme/tokens';

import { AccountLinks } from './AccountLinks';
import { LanguageCard } from './LanguageCard';
import { MORE_TOOLS } from './moreTools';
import { ProfileCard } from './ProfileCard';
import { SignOutRow } from './SignOutRow';
import { ToolGrid } from './ToolGrid';

interface MoreScreenProps {
  /**
   * Typed by hand with just the navigate call, so any object that has one will do, for instance in
   * a test.
   */
  navigation: { navigate: (route: string) => void };
}

/** Who is signed in, the tools without a tab of their own, the language, the account, and the way out. */
export function MoreScreen({ navigation }: MoreScreenProps) {
  const t = useT();
  const auth = useAuth();
  const { sizeClass } = useResponsive();
  const [picksBranch, setPicksBranch] = useState(false);
  // One ref for two places: it travels through ProfileCard to the branch row and also goes to
  // BranchPicker as returnFocusRef, which ties the picker to the row that opened it.
  const branchRow = useRef<View>(null);
  // A tool needs both the user's permission and a registered screen; with either missing its tile
  // is left out, so no tile leads to a route that doesn't exist.
  const tools = MORE_TOOLS.filter((tool) => tool.allowed(auth) && hasScreen(tool.route));
  // A change of permissions makes tiles come and go; the others move to their new places.
  useLayoutChange(tools.map(({ key }) => key).join());
  // An expanded window with no tools stays in one column, since the right-hand column would be
  // empty. The same flag picks the wider 'content' width below.
  const hasColumns = sizeClass === 'expanded' && tools.length > 0;

  const profile = (
    <ProfileCard
      user={auth.user}
      branch={auth.branch}
      canSwitch={auth.branches.length > 1}
      onSwitch={() => setPicksBranch(true)}
      branchRef={branchRow}
    />
  );
  const toolSection = tools.length > 0 && (
    <View>
      <SectionHeader title={t('navigation.more.tools.title')} />
      <ToolGrid tools={tools} maxColumns={sizeClass === 'compact' ? 2 : 3} onOpen={navigation.navigate} />
    </View>
  );
  // An array rather than a fragment, hence the keys. The three cards follow the profile in the
  // left column, or come after the tools in the single list.
  const settings = [
    <LanguageCard key="language" />,
    <AccountLinks key="account" onChangePassword={() => navigation.navigate('ChangePassword')} />,
    <SignOutRow key="signOut" />,
  ];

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

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.xl },
  account: { flex: 2, gap: spacing.lg },
  tools: { flex: 3 },
});
