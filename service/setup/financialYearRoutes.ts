/*
 * Serves the list of a business's financial years and the two actions that close a year or open it
 * again. The rules are in setYearClosed; the routes pass on the signed-in user's organization and
 * turn the stored year into the shown one.
 */
import { setYearClosed, shownYear, yearsOf } from './financialYear';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import type { Service } from '../server/service';

export function financialYearRoutes({ get, post }: Api, service: Service): void {
  const { state, now } = service;

  get('/financial-years', 'signedIn', ({ user }) =>
    yearsOf(state, user.organizationId, now()).map((year) => shownYear(year, now())),
  );

  for (const isClosed of [true, false]) {
    post(
      `/financial-years/:startYear/${isClosed ? 'close' : 'reopen'}`,
      everywhere('settings.manage'),
      ({ user, params }) => {
        // A path that holds no number gives NaN, which equals no start year, so it is refused as
        // out of range.
        const year = setYearClosed(service, user.organizationId, Number(params.startYear), isClosed);
        return shownYear(year, now());
      },
    );
  }
}
