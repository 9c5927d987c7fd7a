/*
 * Walks a new owner through the account form, the mailed code and the details of the business. The
 * list of mails is the caller's and must grow while this runs, since the code comes from its last
 * entry. Nothing is awaited after the last press, so the caller has to wait for what follows.
 */
import type { Page } from '@playwright/test';

/** Opens a pharmacy of her own for Meher Contractor, with the code that she is mailed. */
export async function signUp(page: Page, mails: readonly string[]): Promise<void> {
  await page.goto('/');
  await page.getByRole('button', { name: 'Create account' }).click();
  const form = page.getByTestId('signup-screen');
  await form.getByLabel('Your name').fill('Meher Contractor');
  await form.getByLabel('Email address').fill('meher@example.in');
  await form.getByLabel('Username').fill('meher');
  await form.getByLabel('Password', { exact: true }).fill('three quiet words');
  await form.getByLabel('Repeat password').fill('three quiet words');
  await page.getByRole('button', { name: 'Email me a code' }).click();

  // The mails are looked at just once, right after this wait. Without it the code could be sought
  // before its mail has come.
  await page.getByText('We sent a 6-digit code to meher@example.in.').waitFor();
  await page.getByLabel('6-digit code').fill(/\d{6}/.exec(mails.at(-1) ?? '')?.[0] ?? '');
  await page.getByRole('button', { name: 'Check code' }).click();

  await page.getByLabel('Legal name').fill('Contractor Medicals');
  await page.getByLabel('PAN').fill('abcde1234f');
  await page.getByLabel('Branch code').fill('main');
  await page.getByLabel('Branch name').fill('Main shop');
  await page.getByTestId('signup-stateCode').click();
  await page.getByText('Maharashtra (27)').click();
  await page.getByRole('button', { name: 'Create my pharmacy' }).click();
}
