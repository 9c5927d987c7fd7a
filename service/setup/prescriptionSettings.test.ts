/*
 * Checks over the routes that each branch has its own switches for AI reading, that a switch which
 * is off stops the reading, and that staff of one branch can't change another.
 */
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

it('lets a branch switch photo reading off for itself, also by somebody of that branch alone', async () => {
  const path = '/prescriptions/settings';
  // `imageAiEnabled` is left out on purpose: whatever isn't sent as true is saved as false.
  const saved = await pharmacy.ask('PUT', path, {
    as: 'owner',
    branch: 'kothrud',
    body: { branchId: 'kothrud', textAiEnabled: true, version: 1 },
  });
  expect(saved.body).toMatchObject({ branchId: 'kothrud', imageAiEnabled: false, version: 2 });
  const photo = { imageBase64: 'x', patientConsent: true };
  const { body } = await pharmacy.ask('POST', '/prescriptions/read-image', {
    as: 'owner',
    branch: 'kothrud',
    body: photo,
  });
  expect(body.code).toBe('prescription.image_reading_disabled');

  // Version 1 still fits Baner, because the save above raised only Kothrud's version to 2.
  const switchOn = (branchId: string) =>
    pharmacy.ask('PUT', path, {
      as: 'baner',
      branch: 'baner',
      body: { branchId, imageAiEnabled: true, version: 1 },
    });
  expect((await switchOn('baner')).body).toMatchObject({ branchId: 'baner', imageAiEnabled: true });
  // The refusal is about rights: 403.
  expect((await switchOn('kothrud')).status).toBe(403);
});
