/*
 * Shows three switches for how the samples are drawn. The values and setters come from
 * `DesignSystemScreen`, which feeds them to the providers around the whole guide, so a switch
 * changes every sample below them and not just this card.
 */
import { AppCard } from '@/components/cards/AppCard';
import { SwitchRow } from '@/components/fields/SwitchRow';

/** How the gallery draws its samples, whatever the app itself does. */
export interface Preview {
  /**
   * Starts with the app's own theme and then goes its own way.
   */
  dark: boolean;
  setDark: (dark: boolean) => void;
  /**
   * Handed to `MotionProvider` as its override.
   */
  reduced: boolean;
  setReduced: (reduced: boolean) => void;
  /**
   * Becomes the value of `BillingPathContext`.
   */
  billing: boolean;
  setBilling: (billing: boolean) => void;
}

export function PreviewSwitches({ preview }: { preview: Preview }) {
  return (
    <AppCard title="Preview" subtitle="Only this screen changes; dialogs and toasts keep the app's theme">
      <SwitchRow
        label="Dark theme"
        value={preview.dark}
        onValueChange={preview.setDark}
        testID="design-preview-dark"
      />
      <SwitchRow
        label="Simulate reduced motion"
        description="Entrances, loops and flashes turn off"
        value={preview.reduced}
        onValueChange={preview.setReduced}
        testID="design-preview-reduced"
      />
      <SwitchRow
        label="Billing path"
        description="Static skeletons, no stagger and no chart animation"
        value={preview.billing}
        onValueChange={preview.setBilling}
        testID="design-preview-billing"
      />
    </AppCard>
  );
}
