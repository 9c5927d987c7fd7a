import type { ComponentProps } from 'react';

import { Columns } from './Columns';
import { useTwoColumns } from './useTwoColumns';

/** The cards of a long form, in two stacks where there is room. Its screen takes the width "splitForm". */
export function SplitColumns(columns: Omit<ComponentProps<typeof Columns>, 'two'>) {
  return <Columns two={useTwoColumns()} {...columns} />;
}
