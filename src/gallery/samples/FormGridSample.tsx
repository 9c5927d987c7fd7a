/*
 * Shows a form grid in which some fields share a row and others take the full width. The values
 * live in one record keyed by field name, and a small helper ties an input to its entry.
 */
import { useState } from 'react';

import { AppCard } from '@/components/cards/AppCard';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { FormGrid } from '@/components/layout/FormGrid';

export function FormGridSample() {
  const [form, setForm] = useState<Record<string, string>>({});
  // Builds the props that an input spreads. A key not typed in yet reads as an empty string, which
  // keeps the input controlled from the first render.
  const field = (key: string, label: string) => ({
    label,
    value: form[key] ?? '',
    // Builds on the current record, so two changes before the next render both survive.
    onChangeText: (text: string) => setForm((current) => ({ ...current, [key]: text })),
  });
  return (
    <AppCard title="Form grid" subtitle="Two columns from 480 dp on tablets, one on phones">
      <FormGrid testID="design-form-grid">
        <FormGrid.Full>
          <AppTextInput {...field('name', 'Supplier name')} />
        </FormGrid.Full>
        <AppTextInput {...field('phone', 'Phone')} keyboardType="phone-pad" />
        <AppTextInput {...field('licence', 'Drug licence number')} />
        <AppTextInput
          {...field('days', 'Credit days')}
          keyboardType="number-pad"
          helper="Days to pay each bill"
        />
        <AppTextInput {...field('limit', 'Credit limit')} keyboardType="decimal-pad" prefix="₹" />
        <FormGrid.Full>
          <AppTextInput {...field('address', 'Address')} multiline />
        </FormGrid.Full>
      </FormGrid>
    </AppCard>
  );
}
