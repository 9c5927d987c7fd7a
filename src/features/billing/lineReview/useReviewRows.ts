import { useState } from 'react';

import { outcomeOf } from '@/data/outcomeOf';
import { fetchProduct, type Product } from '@/features/catalog/products/product';
import { useAuth } from '@/session/useAuth';

/** How the lines of an order or prescription are turned into products. */
export interface ReviewRules<Row, Candidate> {
  productIdOf: (candidate: Candidate) => string;
  chosenIdOf: (row: Row) => string | null | undefined;
  /** The row while the chosen candidate is being opened. */
  withChosen: (row: Row, candidate: Candidate) => Row;
  withProduct: (row: Row, product: Product) => Row;
  /** The row when the candidate could not be opened. */
  withoutProduct: (row: Row, error: Error) => Row;
}

/** The lines that somebody checks before they go on the bill. */
export function useReviewRows<Row extends { key: string }, Candidate>(rules: ReviewRules<Row, Candidate>) {
  const { api } = useAuth();
  const [rows, setRows] = useState<Row[]>([]);

  /** Does nothing when other lines have taken the place of this one. */
  const change = (key: string, changed: (row: Row) => Row) =>
    setRows((shown) => shown.map((row) => (row.key === key ? changed(row) : row)));

  const choose = async (key: string, candidate: Candidate) => {
    const productId = rules.productIdOf(candidate);
    // By the time of the answer the user may have chosen another one.
    const changeIfChosen = (changed: (row: Row) => Row) =>
      change(key, (row) => (rules.chosenIdOf(row) === productId ? changed(row) : row));

    change(key, (row) => rules.withChosen(row, candidate));
    const { result: product, failure } = await outcomeOf(() => fetchProduct(api, productId));
    changeIfChosen((row) => (failure ? rules.withoutProduct(row, failure) : rules.withProduct(row, product)));
  };

  return { rows, setRows, change, choose };
}
