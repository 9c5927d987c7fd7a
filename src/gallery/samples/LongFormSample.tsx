/*
 * Shows a long form split into two columns: an editable profile on the left and a section of
 * read-only fields that folds on the right. The two sides keep separate state, so folding the
 * section leaves the typed name alone.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ReadOnlyField } from '@/components/fields/ReadOnlyField';
import { UnsavedPill } from '@/components/forms/SaveBar';
import { SplitColumns } from '@/components/layout/Columns';
import { DisclosureSection } from '@/components/lists/DisclosureSection';
import { SectionHeader } from '@/components/lists/SectionHeader';

import { WrappedRow } from '../WrappedRow';

/**
 * Both the starting name and the one that edits are compared with. The unsaved pill shows while
 * the two differ, even by a space or a capital, and goes again if the old name is typed back.
 */
const SAVED = 'Prabhat Medical';

export function LongFormSample() {
  // Pressing Save sets this back to SAVED, which hides the pill; the typed name is not kept.
  const [name, setName] = useState(SAVED);
  const [isOpen, setIsOpen] = useState(true);
  return (
    <>
      <SectionHeader
        title="Long forms"
        subtitle="SplitColumns, DisclosureSection, ReadOnlyField and UnsavedPill"
      />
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
          <AppCard>
            <DisclosureSection
              title="Registration"
              subtitle="One GSTIN"
              icon="card-account-details-outline"
              expanded={isOpen}
              onToggle={setIsOpen}
            >
              <ReadOnlyField label="GSTIN" value="27AAKCP1234B1Z5" />
              <ReadOnlyField label="Phone" value="" />
            </DisclosureSection>
          </AppCard>
        }
      />
    </>
  );
}
