/*
 * Shows inline banners in four tones, with the optional parts spread among them: a title with
 * rows, a dismiss handler and details with a hint. The banners hold fixed text and no state is
 * kept here.
 */
import { AppCard } from '@/components/cards/AppCard';
import { InlineBanner } from '@/components/feedback/InlineBanner';

/**
 * Stands in for the handlers, so pressing an action or dismissing leaves this sample unchanged.
 */
const nothing = () => {};

export function BannersSample() {
  return (
    <AppCard title="Banners">
      <InlineBanner tone="info" message="Prices include GST." />
      <InlineBanner
        tone="warning"
        title="Check before posting"
        rows={[
          {
            key: 'r1',
            text: 'Line 3: rate is above MRP',
            action: { label: 'Line 3', onPress: nothing },
          },
          { key: 'r2', text: 'Invoice total differs by ₹0.40' },
        ]}
      />
      <InlineBanner tone="error" message="Username or password is incorrect." onDismiss={nothing} />
      <InlineBanner tone="success" message="All clear: nothing waiting." />
      <InlineBanner
        tone="info"
        message="AI answers · tap to read more"
        details="The longer explanation opens underneath and stays mounted while closed."
        detailsHint="Says more about this banner"
      />
    </AppCard>
  );
}
