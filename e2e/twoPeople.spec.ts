/*
 * Lets an owner and a stock keeper edit one goods receipt from two devices. First the keeper's
 * batch number and the owner's quantity must both end up in the saved receipt; then the keeper
 * changes the rate while the owner is looking at the total to be posted. The owner's stale save
 * and stale posting are each stopped once, and go through when repeated with the new figures on
 * screen.
 */
import { expect, test } from './journey';
import { openPurchasing } from './openPurchasing';

test("two people work on a supplier's bill: both changes count, and nobody posts an amount that they haven't read", async ({
  page: keeper,
  elsewhere: owner,
  signIn,
}) => {
  await signIn('owner', owner);
  await openPurchasing(owner);
  await owner.getByRole('button', { name: 'Receive goods' }).click();
  await owner.getByTestId('receipt-supplier').click();
  await owner.getByText('Matoshree Distributors', { exact: true }).last().click();
  await owner.getByTestId('receipt-invoice-number').fill('MD/9100');
  await owner.getByTestId('receipt-invoice-total').fill('1050');
  await owner.getByTestId('rline-0-product').click();
  await owner.getByRole('textbox', { name: 'Name or barcode' }).fill('Paracetamol 650 mg Tablets');
  await owner.getByRole('button').filter({ hasText: 'Paracetamol 650 mg Tablets' }).first().click();
  for (const [name, text] of Object.entries({
    batch: 'PC9100',
    expiry: '1228',
    quantity: '10',
    mrp: '21',
    rate: '10',
  })) {
    await owner.getByTestId(`rline-0-${name}`).fill(text);
  }
  await owner.getByTestId('receipt-save').click();
  // 10 at ₹10 make ₹100, and the total stands 5% above that. The invoice says 1050, which fits the
  // quantity of 100 entered later.
  await expect(owner.getByTestId('receipt-total')).toHaveText('₹105.00');

  await signIn('stock', keeper);
  await openPurchasing(keeper);
  await keeper.getByRole('button', { name: /^Goods receipts/ }).click();
  await keeper
    .getByTestId(/^receipt-[0-9a-f-]{36}$/)
    .filter({ hasText: 'MD/9100' })
    .click();
  await keeper.getByTestId('receipt-edit').click();
  await keeper.getByTestId('rline-0-batch').fill('PC9101');

  await owner.getByTestId('receipt-edit').click();
  await owner.getByTestId('rline-0-quantity').fill('100');
  await keeper.getByTestId('receipt-save').click();
  await expect(keeper.getByTestId('receipt-total')).toHaveText('₹105.00');

  // The keeper saved first, so this save is held back. The form takes over batch PC9101 and keeps
  // the owner's 100, and the next save stores both.
  await owner.getByTestId('receipt-save').click();
  await expect(owner.getByText(/^A newer version was saved meanwhile/)).toBeVisible();
  await expect(owner.getByTestId('rline-0-batch')).toHaveValue('PC9101');
  await owner.getByTestId('receipt-save').click();
  await expect(owner.getByTestId('receipt-total')).toHaveText('₹1,050.00');
  await expect(owner.getByText('PC9101').first()).toBeVisible();

  await owner.getByTestId('receipt-post').click();
  await expect(owner.getByText(/^₹1,050\.00 for 1 line/)).toBeVisible();
  // The owner's confirmation stays open at ₹1,050.00 while the rate goes to 11: 100 × 11 plus 5%
  // is ₹1,155.00.
  await keeper.getByTestId('receipt-edit').click();
  await keeper.getByTestId('rline-0-rate').fill('11');
  await keeper.getByTestId('receipt-save').click();
  await expect(keeper.getByTestId('receipt-total')).toHaveText('₹1,155.00');

  // Confirming the old amount posts nothing; the question returns with the new total and needs a
  // second confirmation.
  await owner.getByTestId('receipt-post-confirm').click();
  await expect(owner.getByText(/^Someone else has just changed this/)).toBeVisible();
  await expect(owner.getByText(/^₹1,155\.00 for 1 line/)).toBeVisible();
  await owner.getByTestId('receipt-post-confirm').click();
  await expect(owner.getByText('Receipt posted')).toBeVisible();
});
