import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { UnsavedPill } from '@/components/feedback/UnsavedPill';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ReadOnlyField } from '@/components/fields/ReadOnlyField';
import { SplitColumns } from '@/components/layout/SplitColumns';
import { SectionHeader } from '@/components/lists/SectionHeader';

import { WrappedRow } from '../WrappedRow';

const SAVED = 'Prabhat Medical';

export function LongFormSample() {
  const [name, setName] = useState(SAVED);
  return (
    <>
      <SectionHeader title="Long forms" subtitle="SplitColumns, ReadOnlyField and UnsavedPill" />
      <SplitColumns
        left={
          <AppCard title="Profile" icon="store-outline">
            <AppTextInput label="Trade name" value={name} onChangeText={setName} />
            <WrappedRow>
              {name !== SAVED && <UnsavedPill />}
              <AppButton title="Save" onPress={() => setName(SAVED)} />
            </WrappedRow>
          </AppCard>
        }
        right={
          <AppCard title="Registration" icon="card-account-details-outline">
            <ReadOnlyField label="GSTIN" value="27AAKCP1234B1Z5" />
            <ReadOnlyField label="Phone" value="" />
          </AppCard>
        }
      />
    </>
  );
}
