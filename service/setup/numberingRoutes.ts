/*
 * Lets signed-in users list their organization's numberings, and those who may manage settings
 * add, complete or retire them. The rules lie in the numbering functions; each route passes on the
 * state and the current time where needed, and answers with numberings in their listed form.
 */
import {
  addNumbering,
  addStandardNumbering,
  listedNumbering,
  retireNumbering,
  type Numbering,
  type NumberingFormat,
} from './numbering';
import { ownRecords } from '../records/records';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';

/** How each branch numbers its documents. */
export function numberingRoutes({ get, post }: Api, { state, now }: Service): void {
  const numberings = byId(state.numberings, 'document_numbering.not_found');

  const listed = (numbering: Numbering) => listedNumbering(state, numbering, now());

  // A numbering whose branch is gone yields an empty list, which `flatMap` drops.
  get('/document-numbering', 'signedIn', ({ user }) => ownRecords(state.numberings, user).flatMap(listed));

  post(
    '/document-numbering',
    everywhere('settings.manage'),
    ({ branch, body }) => listed(addNumbering(state, branch, body as NumberingFormat, now()))[0],
  );

  // Answers only with what was added or resumed, so with an empty list when each usual document
  // already has an active numbering.
  post('/document-numbering/standard', everywhere('settings.manage'), ({ branch }) =>
    addStandardNumbering(state, branch, now()).flatMap(listed),
  );

  post(
    '/document-numbering/:id/retire',
    everywhere('settings.manage'),
    numberings,
    (numbering) => listed(retireNumbering(state, numbering))[0],
  );
}
