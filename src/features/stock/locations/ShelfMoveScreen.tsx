/*
 * Moves products between shelves by asking the server to replace one shelf code with another. The
 * two fields share one state object, from which trimmed codes and the readiness of the button are
 * derived on each render. Pressing the button sends both codes in a single request; the answer's
 * count goes into a snackbar and the fields are emptied, while a failure is shown between the
 * fields and the button.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { FormGrid } from '@/components/layout/FormGrid';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useAction } from '@/data/useAction';
import { LONGEST_SHELF_CODE } from '@/features/catalog/products/product';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

/** Gives all products of one shelf the code of another one; no stock moves in the books. */
export function ShelfMoveScreen() {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { run, busy, error } = useAction();
  const [typed, setTyped] = useState({ from: '', to: '' });
  // The state keeps the raw text, so that a space is not taken away while someone types; the
  // checks and the request use the trimmed copies.
  const from = typed.from.trim();
  const to = typed.to.trim();
  // Codes that differ only in case count as the same shelf: "a1" and " A1 " leave the button
  // disabled, "a1" and "A2" enable it.
  const isReady = from !== '' && to !== '' && from.toUpperCase() !== to.toUpperCase();

  const move = async () => {
    const answer = await run(() =>
      api.post<{ updated: number }>('/api/v1/catalog/products/shelf-move', { from, to }),
    );
    // Without an answer there is no count to report, so both codes stay in the fields for another
    // try.
    if (!answer) return;
    // The message shows the codes in capitals, whereas the request above carries them in the case
    // in which they were typed.
    const shelves = { from: from.toUpperCase(), to: to.toUpperCase() };
    show(t('stock.shelfMove.done', { count: answer.updated, ...shelves }), { tone: 'success' });
    setTyped({ from: '', to: '' });
  };

  return (
    <ScreenContainer testID="shelf-move-screen" maxWidth="list">
      <AppCard
        title={t('stock.shelfMove.title')}
        subtitle={t('stock.shelfMove.subtitle')}
        icon="swap-horizontal"
        iconTone="teal"
        testID="shelf-move"
      >
        <FormGrid>
          {(['from', 'to'] as const).map((end) => (
            <AppTextInput
              key={end}
              label={t(`stock.shelfMove.${end}`)}
              value={typed[end]}
              onChangeText={(text) => setTyped((now) => ({ ...now, [end]: text }))}
              maxLength={LONGEST_SHELF_CODE}
              autoCapitalize="characters"
              autoCorrect={false}
              testID={`shelf-move-${end}`}
            />
          ))}
        </FormGrid>
        <FormError message={formMessage(error)} />
        <AppButton
          icon="swap-horizontal"
          title={t('stock.shelfMove.submit')}
          loading={busy}
          disabled={!isReady}
          onPress={() => void move()}
          testID="shelf-move-submit"
        />
      </AppCard>
    </ScreenContainer>
  );
}
