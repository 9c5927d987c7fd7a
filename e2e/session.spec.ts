/*
 * Checks who is signed in, and what the app keeps through reloads, lost connections, new versions,
 * several tabs and the back button. Most tests begin with signIn, and some go on in a second tab
 * of the same browser, which shares its storage with the first. Where the network matters,
 * requests are caught and answered by the test, and later let through again. Going back is tried
 * in a tab opened for it, whose history starts with the app.
 */
import { counterOn } from './counter';
import { expect, test } from './journey';
import { signUp } from './signUp';
import { SHOWCASE } from '../service/demo/showcase';

test('a cashier signs in, works in Hindi at another branch, and signs out', async ({ page, signIn }) => {
  await signIn('cashier');
  await expect(page.getByRole('tab', { name: 'Billing' })).toBeVisible();
  // A cashier gets no section for stock, while billing is there.
  await expect(page.getByRole('tab', { name: 'Stock' })).toHaveCount(0);

  await page.getByRole('tab', { name: 'More' }).click();
  await page.getByRole('button', { name: 'हिन्दी' }).click();
  await expect(page.getByRole('tab', { name: 'बिलिंग' })).toBeVisible();
  await expect(page.locator('html')).toHaveAttribute('lang', 'hi');
  await page.getByTestId('branch-item').click();
  await page.getByText('Baner (BNR)').click();
  await expect(page.getByTestId('branch-item')).toContainText('Baner');

  // The reload shows that the choices were stored: the tab below is found by its Hindi name, and
  // the branch is still the new one.
  await page.reload();
  await page.getByRole('tab', { name: 'और' }).click();
  await expect(page.getByTestId('branch-item')).toContainText('Baner');

  await page.getByTestId('sign-out-item').click();
  await page.getByRole('dialog').getByRole('button', { name: 'साइन आउट करें' }).click();
  await expect(page.getByTestId('login-screen')).toBeVisible();
  // Signing out must hold as well. A session left in storage would bring the app back here.
  await page.reload();
  await expect(page.getByTestId('login-screen')).toBeVisible();
});

test('the keyboard reaches the open section alone, and a question until it is answered', async ({
  page,
  signIn,
}) => {
  await signIn('cashier');
  await page.getByRole('tab', { name: 'More' }).click();
  await expect(page.getByTestId('home-screen')).toBeHidden();
  await page.getByTestId('sign-out-item').press('Enter');
  await expect(page.getByRole('heading', { name: 'Sign out?' })).toBeFocused();
  // Three presses are more than the two answers, so the focus has to come round again without
  // leaving the dialog.
  for (let press = 0; press < 3; press += 1) {
    await page.keyboard.press('Tab');
    await expect(page.getByRole('dialog').locator(':focus')).toHaveText(/Sign out|Cancel/);
  }
  await page.keyboard.press('Escape');
  // Closing the question gives the focus back to the control that opened it, so the keyboard user
  // doesn't lose the place.
  await expect(page.getByTestId('sign-out-item')).toBeFocused();
});

test('a wrong password is refused and can be typed again', async ({ page, signIn }) => {
  await page.goto('/');
  await page.getByLabel('Username').fill('cashier');
  await page.getByLabel('Password', { exact: true }).fill('not the password');
  await page.getByRole('button', { name: 'Sign in' }).click();
  await expect(page.getByRole('alert')).toContainText('Username or password is incorrect.');
  await expect(page.getByLabel('Username')).toHaveValue('cashier');
  // The name is kept and the cursor waits in the password, the one field to type again.
  await expect(page.getByLabel('Password', { exact: true })).toBeFocused();
  await signIn('cashier');
  await expect(page.getByRole('tablist')).toBeVisible();
});

test('the app waits for a server that is out of reach and returns with it', async ({
  page,
  pharmacy,
  signIn,
}) => {
  await signIn('owner');
  await expect(page.getByRole('tablist')).toBeVisible();

  // The page itself comes from the browser's memory, as the app on a phone does.
  await page.route(`${pharmacy.url}/**`, (route) =>
    route.request().url().includes('/api/') ? route.abort() : route.continue(),
  );
  await page.reload();
  // The session must survive this: a server that can't be reached is no reason to ask for the
  // password.
  await expect(page.getByText("Can't reach Tarvelo")).toBeVisible({ timeout: 15_000 });

  await page.unrouteAll();
  // Nothing is pressed here; the app has to try again by itself.
  await expect(page.getByRole('tablist')).toBeVisible({ timeout: 15_000 });
});

test('a page that stood open while the pharmacy got a new version finds its new files', async ({
  page,
  signIn,
}) => {
  // The handler reads this at each request, so changing it later is enough to let the real files
  // through.
  let isOutdated = true;
  // A page of HTML in place of a script can't be loaded as one, so opening the section fails.
  await page.route(/\/screens-/, (route) =>
    isOutdated ? route.fulfill({ contentType: 'text/html', body: '<html></html>' }) : route.continue(),
  );
  await signIn('cashier');
  await page.getByRole('tab', { name: 'Products' }).click();
  await expect(page.getByText("Couldn't load this")).toBeVisible();
  // Trying again loads the whole page anew, which is what this waits for; the wait must begin
  // before the press.
  const loadedAgain = page.waitForEvent('framenavigated');
  await page.getByRole('button', { name: 'Try again' }).click();
  await loadedAgain;
  isOutdated = false;
  await page.getByRole('tab', { name: 'Products' }).click();
  await expect(page.getByTestId('product-search')).toBeVisible();
});

test('tabs of one browser belong to the same person, and are one counter', async ({
  page,
  context,
  signIn,
}) => {
  const counter = counterOn(page);
  await signIn('owner');
  await counter.open();
  await counter.add(SHOWCASE.everyday);
  // A page of the same context shares the session and stored data with the first, as a second tab
  // does.
  const other = await context.newPage();
  await other.goto('/');
  await counterOn(other).open();
  await expect(other.getByTestId('cart-0')).toContainText(SHOWCASE.everyday);
  await counter.pay();
  await counter.save();
  await counter.savedNumber();
  // The invoice was saved in the first tab, and the second must clear its bill too, or it could be
  // billed twice.
  await expect(other.getByText('New bill')).toBeVisible();

  await other.getByRole('tab', { name: 'More' }).click();
  await other.getByTestId('sign-out-item').click();
  await other.getByRole('dialog').getByRole('button', { name: 'Sign out' }).click();
  await expect(page.getByTestId('login-screen')).toBeVisible();

  // Signed in through the second tab alone; the first one follows without being touched.
  await signIn('cashier', other);
  await page.getByRole('tab', { name: 'More' }).click();
  await expect(page.getByText('@cashier')).toBeVisible();
});

test('the back button leads through the screens, also after one press too many', async ({
  page,
  context,
  signIn,
}) => {
  await signIn('owner');
  await expect(page.getByRole('tablist')).toBeVisible();
  // No page comes before a tab's first one.
  const [tab] = await Promise.all([context.waitForEvent('page'), page.evaluate(() => void window.open('/'))]);
  const changePassword = async () => {
    await tab.getByRole('tab', { name: 'More' }).click();
    await tab.getByTestId('change-password-item').click();
    await expect(tab.getByTestId('change-password-screen')).toBeVisible();
  };
  // This only asks the browser to go back and doesn't wait for it, so the checks that follow do
  // the waiting.
  const back = () => tab.evaluate(() => history.back());

  await changePassword();
  await back();
  await expect(tab.getByTestId('more-screen')).toBeVisible();
  await back();
  await expect(tab.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
  // One press more than there are screens. The app must still work afterwards, which the next
  // steps show.
  await back();
  await changePassword();
  await back();
  await expect(tab.getByTestId('more-screen')).toBeVisible();

  // A slow phone has not answered the first press before the second one comes.
  await changePassword();
  // Both calls are made in one script, so the app can't react to the first before the second is
  // asked for. Two steps from the password screen lead past More to Home.
  await tab.evaluate(() => {
    history.back();
    history.back();
  });
  await expect(tab.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
});

test('a new colleague must choose a password of her own', async ({ page, signIn }) => {
  await signIn('newcomer');
  await expect(page.getByText('You signed in with a temporary password.')).toBeVisible();
  // Nothing has been filled in, so the form must refuse and say what is missing.
  await page.getByRole('button', { name: 'Save password' }).click();
  await expect(page.getByText('Enter your current password.')).toBeVisible();
});

test('an owner opens a pharmacy with a mailed code', async ({ page, pharmacy }) => {
  await signUp(page, pharmacy.mails);
  await expect(page.getByRole('tab', { name: 'Billing' })).toBeVisible();
});
