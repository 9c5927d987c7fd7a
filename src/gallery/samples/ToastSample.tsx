/*
 * Draws one button for each toast tone; pressing it shows a sample message in that tone through
 * the snackbar hook.
 */
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { useSnackbar } from '@/components/feedback/useSnackbar';

import { WrappedRow } from '../WrappedRow';

/**
 * "as const" keeps each tone a literal type instead of a plain string, so show can check it. Tones
 * also serve as React keys and in testIDs such as design-toast-info, so each may appear once.
 */
const TOASTS = [
  { tone: 'neutral', label: 'Neutral', text: 'Draft kept on this device' },
  { tone: 'info', label: 'Info', text: 'Prices were refreshed (sample)' },
  { tone: 'success', label: 'Success', text: 'Sample bill saved' },
  { tone: 'warning', label: 'Warning', text: 'Printer not found; sample saved without printing' },
  { tone: 'error', label: 'Error', text: "Couldn't save the sample" },
] as const;

export function ToastSample() {
  const { show } = useSnackbar();
  return (
    <AppCard title="Toasts" subtitle="Each tone, as the app shows it">
      <WrappedRow>
        {TOASTS.map(({ tone, label, text }) => (
          <AppButton
            key={tone}
            variant="secondary"
            title={label}
            onPress={() => show(text, { tone })}
            testID={`design-toast-${tone}`}
          />
        ))}
      </WrappedRow>
    </AppCard>
  );
}
