/*
 * Shows at the head of the form how far a branch is from being able to bill. All of it is worked
 * out from the draft with each render, so the status and the pills follow the typing before
 * anything is saved.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { RecordName } from '@/components/display/Heading';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { isCompleteAddress } from '@/components/fields/address';
import { FadeInView } from '@/components/motion/FadeInView';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { typedCode, type Branch, type BranchFields } from './branch';
import { CodeTile } from './CodeTile';

interface BranchHeaderProps {
  /** Null for a new one. */
  branch: Branch | null;
  /**
   * The draft, not the saved branch.
   */
  fields: BranchFields;
  /** The chosen registration is in force. */
  isRegistered: boolean;
}

/** Says whether the branch could bill if it were saved as it stands on the form. */
export function BranchHeader({ branch, fields, isRegistered }: BranchHeaderProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const hasAddress = isCompleteAddress(fields.address);
  // Compared with false, because a new branch is null here and must not count as closed.
  const isClosed = branch?.isActive === false;

  // Being closed outweighs the rest, even with address and registration in place. The drug licence
  // has a pill but no say in the status.
  function status(): string {
    if (isClosed) return t('setup.branchForm.inactive');
    return t(hasAddress && isRegistered ? 'setup.branchForm.ready' : 'setup.branchForm.canBillOnce');
  }

  // An empty code shows as NEW. The name falls back from the typed one to the saved one and then
  // to a general title, so the heading isn't blank while the name field is cleared.
  return (
    <AppCard testID="branch-form-header">
      <View style={styles.head}>
        <CodeTile code={typedCode(fields) || 'NEW'} muted={isClosed} decorative={!branch} />
        <View style={styles.texts}>
          <RecordName>{fields.name.trim() || branch?.name || t('setup.branchForm.newBranch')}</RecordName>
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {status()}
          </Text>
        </View>
      </View>
      <View style={styles.pills}>
        <Pill label={t('setup.branchForm.pillAddress')} isDone={hasAddress} />
        <Pill label="GSTIN" isDone={isRegistered} />
        <Pill label={t('setup.branchForm.pillLicence')} isDone={fields.drugLicenceNumbers.trim() !== ''} />
      </View>
    </AppCard>
  );
}

/** Comes in when it gets done while one looks on. */
function Pill({ label, isDone }: { label: string; isDone: boolean }) {
  const t = useT();
  // Keeps the value of the first render. A pill that was done when the form opened appears without
  // motion; one that gets done later fades in.
  const [wasDone] = useState(isDone);
  return isDone ? (
    <FadeInView enabled={!wasDone} duration="fast" from={{ opacity: 0.4, scale: 0.8, translateY: 0 }}>
      <StatusChip
        tone="success"
        icon="check-circle"
        label={label}
        accessibilityLabel={t('setup.branchForm.pillDone', { label })}
      />
    </FadeInView>
  ) : (
    <StatusChip
      variant="outline"
      icon="checkbox-blank-circle-outline"
      label={label}
      accessibilityLabel={t('setup.branchForm.pillMissing', { label })}
    />
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1 },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, marginTop: spacing.md },
});
