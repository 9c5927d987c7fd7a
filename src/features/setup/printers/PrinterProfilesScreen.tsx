/*
 * Lists the printers in sections by the place that uses them, below a card for this device's own
 * printer. One load brings the printers of all branches, and groupByPlace makes the sections from
 * it. A card opens the form with its profile, and the add button opens the same form without
 * params, which is how the form knows that it is a new one. The right to manage decides here only
 * about the button and the empty text; the form checks again for itself.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { Fab } from '@/components/layout/Fab';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { DevicePrinterCard } from './DevicePrinterCard';
import { PaperThumb } from './PaperDrawing';
import { fetchAllPrinterProfiles, groupByPlace, type PrinterProfile } from './printerProfile';
import { describePrinter } from './printerTexts';

/** This device's receipt printer, and the papers for which the server lays documents out. */
export function PrinterProfilesScreen({ navigation }: ScreenProps<'PrinterProfiles'>) {
  const t = useT();
  const { api, can } = useAuth();
  // Asks for inactive printers as well, since a printer that is off can be turned on again only
  // from its form, which is reached through its card.
  const profiles = useScreenData(() => fetchAllPrinterProfiles(api));
  const canManage = can('settings.manage');

  return (
    <DataScreen
      testID="printers-screen"
      query={profiles}
      refreshable
      maxWidth="list"
      fab={
        canManage && (
          <Fab
            icon="printer-outline"
            label={t('setup.printers.add')}
            onPress={() => navigation.navigate('PrinterProfileForm')}
            testID="printer-add"
          />
        )
      }
    >
      {(loaded) => {
        // A group comes into being with its first printer, so none is ever empty, and no groups at
        // all means no printers. That is what brings up the empty state, while the device's card
        // stays.
        const groups = groupByPlace(loaded);
        // All printers in the order in which they are shown, so that enterIndex runs on from one
        // section to the next: after a section of 2, the next one begins with 2 and not with 0.
        // The lookup by indexOf compares objects, which works because groupByPlace passes on the
        // same ones and doesn't copy them.
        const shown = groups.flatMap((group) => group.profiles);
        // Each code has one group, so it can serve as the key. A missing code has become null in
        // groupByPlace, so the check for null is enough to find the section of all branches.
        return (
          <>
            <DevicePrinterCard />
            {groups.length === 0 && (
              <EmptyState
                icon="printer-outline"
                title={t('setup.printers.emptyTitle')}
                body={t(canManage ? 'setup.printers.emptyBodyAdmin' : 'setup.printers.emptyBody')}
              />
            )}
            {groups.map(({ branchCode, profiles: own }) => (
              <View key={branchCode} style={styles.group}>
                <SectionHeader
                  title={
                    branchCode === null
                      ? t('setup.printers.allBranches')
                      : t('setup.printers.branch', { code: branchCode })
                  }
                  subtitle={t('setup.printers.count', { count: own.length })}
                />
                <ResponsiveGrid minItemWidth={300} maxColumns={2}>
                  {own.map((profile) => (
                    <PrinterCard
                      key={profile.id}
                      profile={profile}
                      enterIndex={shown.indexOf(profile)}
                      onPress={() => navigation.navigate('PrinterProfileForm', { profile })}
                    />
                  ))}
                </ResponsiveGrid>
              </View>
            ))}
          </>
        );
      }}
    </DataScreen>
  );
}

/**
 * The index counts over all sections, not within one.
 */
interface PrinterCardProps {
  profile: PrinterProfile;
  enterIndex: number;
  onPress: () => void;
}

/**
 * An inactive printer stays in the list and can be opened; a muted name and an outlined chip set
 * it apart.
 */
function PrinterCard({ profile, enterIndex, onPress }: PrinterCardProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { name, paper, isDefault, isActive } = profile;
  // The row of chips is left out when there is none to show, because an empty one would still add
  // a gap below the description.
  return (
    <AppCard enterIndex={enterIndex} onPress={onPress} testID={`printer-${name}`}>
      <View style={styles.card}>
        <PaperThumb paper={paper} />
        <View style={styles.texts}>
          <Text
            variant="titleMedium"
            numberOfLines={2}
            style={!isActive && { color: colors.onSurfaceVariant }}
          >
            {name}
          </Text>
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {describePrinter(profile)}
          </Text>
          {(isDefault || !isActive) && (
            <View style={styles.chips}>
              {isDefault && (
                <StatusChip size="sm" tone="info" icon="star-outline" label={t('setup.printers.default')} />
              )}
              {!isActive && <StatusChip size="sm" variant="outline" label={t('setup.printers.off')} />}
            </View>
          )}
        </View>
      </View>
    </AppCard>
  );
}

/**
 * The texts take the width that the thumbnail leaves, so a long name wraps beside it and not
 * below.
 */
const styles = StyleSheet.create({
  group: { gap: spacing.sm },
  card: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1, gap: spacing.xs },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xs },
});
