/*
 * Lays out buttons in three wrapped rows: variants, then the destructive and loading forms, then
 * sizes. The primary button answers with a snackbar, while the delete button hands control to the
 * caller.
 */
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { useSnackbar } from '@/components/feedback/useSnackbar';

import { WrappedRow } from '../WrappedRow';

/**
 * The caller decides what deleting does, such as asking first; this component neither confirms nor
 * removes anything itself.
 */
export function ButtonsSample({ onDelete }: { onDelete: () => void }) {
  const { show } = useSnackbar();
  return (
    <AppCard title="Buttons" subtitle="Variants, sizes and loading">
      <WrappedRow>
        <AppButton title="Primary" onPress={() => show('Primary pressed')} />
        <AppButton variant="tonal" title="Tonal" />
        <AppButton variant="secondary" title="Secondary" />
        <AppButton variant="text" title="Text" />
      </WrappedRow>
      <WrappedRow>
        <AppButton variant="destructive" title="Delete" onPress={onDelete} />
        <AppButton loading title="Saving" />
      </WrappedRow>
      <WrappedRow>
        <AppButton variant="tonal" size="sm" title="Small" />
        <AppButton variant="tonal" title="Medium" />
        <AppButton variant="tonal" size="lg" title="Large" />
      </WrappedRow>
    </AppCard>
  );
}
