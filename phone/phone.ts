/*
 * Reads a route and its options from the command line, starts a demo pharmacy with one phone,
 * brings the screen into the wished state and saves a picture of it. The steps build on each
 * other: sign-in comes before opening, and turning, pressing and typing work on what is then
 * shown. Errors that the app raised are printed after the picture and don't fail the run.
 */
import { parseArgs } from 'node:util';

import { openPharmacy } from './openPharmacy';
import { recordOf } from './recordOf';
import { takePicture } from './takePicture';

const HELP = `npm run phone -- Billing        draws a screen of the Android app as dist/phone/Billing.png

  --tablet --turned             a tablet lies on its side and a phone stands, unless it is turned
  --height 2400                 shows a long page at once
  --hindi --dark --text 1.3     language, colours, how much larger the user made all texts
  --as cashier                  who is signed in; "nobody" sees the sign-in
  --press "Search or scan"      presses a button or a field, by its words or its testID, and
  --type ibu                    types there; both as often as you like, in this order
  --with '{"id":"…"}'           the screen's parameters, where it isn't the first record of the demo
  --to picture.png              another file`;

const PHONE = { width: 360, height: 800 };
const TABLET = { width: 1280, height: 800 };

/** Draws a screen of the Android app, so that everybody can look at it before they say done. */
async function drawScreen(): Promise<void> {
  const { values, positionals, tokens } = parseArgs({
    allowPositionals: true,
    tokens: true,
    options: {
      tablet: { type: 'boolean' },
      turned: { type: 'boolean' },
      height: { type: 'string' },
      hindi: { type: 'boolean' },
      dark: { type: 'boolean' },
      text: { type: 'string' },
      as: { type: 'string' },
      press: { type: 'string', multiple: true },
      type: { type: 'string', multiple: true },
      with: { type: 'string' },
      to: { type: 'string' },
    },
  });
  const [route] = positionals;
  if (!route) return console.log(HELP);

  const pharmacy = await openPharmacy();
  const size = values.tablet ? TABLET : PHONE;
  const phone = await pharmacy.startPhone({
    width: size.width,
    height: Number(values.height ?? size.height),
    fontScale: Number(values.text ?? 1),
    language: values.hindi ? 'hi' : 'en',
    isDark: values.dark,
  });
  const user = values.as ?? 'owner';
  // With nobody signed in the route isn't opened, but it must still be given and names the file.
  if (user !== 'nobody') {
    await phone.signIn(user);
    // Parameters given by hand replace the lookup; otherwise recordOf finds a record, or gives
    // undefined for a route that isn't in its table.
    await phone.open(route, values.with ? JSON.parse(values.with) : await recordOf(pharmacy.url, route));
  }
  if (values.turned) await phone.turn();
  // Tokens keep the order of the command line, whereas values holds presses and texts in two
  // separate lists: press A, type x, press B would lose its order there.
  for (const token of tokens) {
    if (token.kind !== 'option' || !token.value) continue;
    if (token.name === 'press') await phone.press(token.value);
    if (token.name === 'type') await phone.type(token.value);
  }
  const file = values.to ?? `dist/phone/${route}.png`;
  await takePicture(phone, file);
  console.log(`${route} is drawn in ${file}.`);
  for (const left of phone.device.shown) console.log('It handed over to Android:', left);
  phone.errors.forEach((error) => console.error(error));
  await pharmacy.close();
}

drawScreen()
  .then(() => process.exit())
  .catch((error: Error) => {
    console.error(error.message);
    process.exit(1);
  });
