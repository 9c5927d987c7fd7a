import type { IconName } from '@/components/display/icons';

import type { PrintChoice } from './printDocument';

interface PrintSize extends PrintChoice {
  key: 'mm58' | 'mm80' | 'a4';
  icon: IconName;
}

/** The papers that every document can be printed on. */
export const PRINT_SIZES: readonly PrintSize[] = [
  { key: 'mm58', icon: 'receipt-text-outline', width: 32 },
  { key: 'mm80', icon: 'receipt-text-outline', width: 48 },
  { key: 'a4', icon: 'file-document-outline', page: true },
];
