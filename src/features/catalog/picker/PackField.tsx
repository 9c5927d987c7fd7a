/*
 * Offers a product's active packs in a select field, with the pack's id as the value and a
 * description in base units as the label.
 */
import type { ComponentProps } from 'react';

import { SelectField } from '@/components/fields/SelectField';

import { activePacks } from '../products/pack';
import type { Product } from '../products/product';
import { describePack } from '../products/unitTexts';

/**
 * Callers can't pass options, because these are worked out from the product.
 */
interface PackFieldProps extends Omit<ComponentProps<typeof SelectField<string>>, 'options'> {
  product: Pick<Product, 'packs' | 'baseUnit'>;
}

/** Chooses one of the packs in which a product is sold. */
export function PackField({ product, ...field }: PackFieldProps) {
  const options = activePacks(product).map((pack) => ({
    value: pack.id,
    label: describePack(pack, product.baseUnit),
  }));
  return <SelectField {...field} options={options} />;
}
