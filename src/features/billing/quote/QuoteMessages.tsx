/*
 * Gathers what the server says about the bill as a whole and shows it as notes and banners. Each
 * message is selected from the quote state, so the component follows new answers by itself. A
 * retry goes the other way, through the quote object of the counter.
 */
import { StyleSheet, View } from 'react-native';

import { isRefusal } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { InfoNote } from '@/components/feedback/InfoNote';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { localizeError } from '@/i18n/localizeError';
import { useT } from '@/i18n/useLanguage';
import { useIsOffline } from '@/platform/useIsOffline';
import { spacing } from '@/theme/tokens';

import { useQuote } from './useQuote';
import { useCounter } from '../counter/useCounter';

/** The server's messages about the whole bill: warnings, or why it has no price. */
export function QuoteMessages() {
  const t = useT();
  const isOffline = useIsOffline();
  const { quote } = useCounter();
  // What is about one line stands at that line.
  const error = useQuote((state) => (state.refusedLine ? null : state.error));
  const stockMessage = useQuote((state) => state.stockMessage);
  // Warnings that carry a requestLine are left out, and the rest are translated by code, with the
  // server's message handed along.
  const warnings = useQuote((state) =>
    (state.quote?.warnings ?? [])
      .filter(({ requestLine }) => !requestLine)
      .map(({ code, message }) => localizeError(code, message)),
  );
  // This exit has to stay below the hooks, since React needs them to run in the same order on
  // every render.
  if (warnings.length === 0 && !error && !stockMessage) return null;

  // A stock message takes the place of the error note, but not of the retry button, which depends
  // on the error alone. Retrying is offered neither offline nor after a refusal.
  return (
    <View style={styles.messages}>
      {warnings.length > 0 && <InfoNote tone="warning">{warnings.join('\n')}</InfoNote>}
      {stockMessage && (
        <InlineBanner
          tone="error"
          accessibilityRole="alert"
          accessibilityLiveRegion="assertive"
          message={stockMessage}
          testID="billing-stock-changed"
        />
      )}
      {/* The message doesn't scroll itself into sight: the cashier may still be typing. The pay bar leads to it. */}
      {error && !stockMessage && (
        <InfoNote
          tone="error"
          accessibilityRole="alert"
          accessibilityLiveRegion="polite"
          testID="billing-error"
        >
          {formMessage(error) ?? ''}
        </InfoNote>
      )}
      {error && !isOffline && !isRefusal(error) && (
        <AppButton
          variant="text"
          ownLine
          icon="refresh"
          title={t('billing.counter.retryPricing')}
          onPress={() => void quote.askAgain()}
          testID="billing-retry-quote"
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  messages: { gap: spacing.sm },
});
