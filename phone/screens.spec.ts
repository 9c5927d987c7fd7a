/*
 * Walks through the routes of a signed-in user on several sizes of device and expects faultsOn to
 * find nothing. One phone serves a whole test, going from screen to screen.
 */
import { faultsOn } from './faults';
import { expect, test } from './journey';
import { recordOf } from './recordOf';
import { takePicture } from './takePicture';

const DEVICES = [
  { device: 'phone with large letters', user: 'owner', width: 360, height: 800, fontScale: 2 },
  { device: 'phone', user: 'cashier', width: 360, height: 800 },
  { device: 'phone on its side', user: 'owner', width: 740, height: 360 },
  { device: 'tablet', user: 'owner', width: 1280, height: 800 },
  { device: 'tablet', user: 'cashier', width: 1280, height: 800 },
];

/** `Sections` is no screen of its own, and the demo has no retention run. */
const LEFT_OUT = ['Sections', 'PlatformRetentionRun'];

for (const { device, user, ...options } of DEVICES) {
  test(`every screen stands on a ${device} for the ${user}`, async ({ pharmacy, startPhone }, testInfo) => {
    const phone = await startPhone(options);
    await phone.signIn(user);
    // Asked after the sign-in, as the names come from the navigation that is mounted by then.
    for (const route of phone.routes().filter((name) => !LEFT_OUT.includes(name))) {
      await phone.open(route, await recordOf(pharmacy.url, route));
      const faults = await faultsOn(phone);
      // A soft failure is noted and the loop goes on, so one run can report several screens.
      expect.soft(faults, route).toEqual([]);
      if (faults.length) await takePicture(phone, testInfo.outputPath(`${route}.png`));
    }
  });
}
