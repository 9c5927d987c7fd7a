/*
 * Registers two GET routes for a kind of record, one for each form of its printed document. Both
 * hand the same access rule and lookup to get, and both build the document with documentOf at each
 * request, so the two forms start from the same content.
 */
import { documentOnA4 } from './documentOnA4';
import { documentOnReceipt } from './documentOnReceipt';
import type { PrintedDocument } from './printedDocument';
import type { State } from '../records/state';
import type { Access } from '../server/access';
import type { Api } from '../server/api';
import type { ById } from '../server/byId';
import { receiptWidth } from '../setup/printerProfile';

/** Adds a record's document under its path: as an A4 page, and as text for a receipt printer. */
export function printRoutes<Row extends { id: string }>(
  { get }: Api,
  state: State,
  path: string,
  who: Access,
  found: ById<Row>,
  documentOf: (record: Row, state: State) => PrintedDocument,
): void {
  get(`${path}/:id/print/html`, who, found, (record, { reply }): string => {
    reply.type('text/html; charset=utf-8');
    return documentOnA4(documentOf(record, state));
  });

  get(`${path}/:id/print/text`, who, found, (record, { query, reply }): string => {
    reply.type('text/plain; charset=utf-8');
    // The width is worked out for each request, from the query as well as the state.
    return documentOnReceipt(documentOf(record, state), receiptWidth(state, query));
  });
}
