import { needsRegistration } from '@/features/catalog/products/schedules';
import type { SubstituteLookup } from '@/features/substitutes/candidates/substitute';
import { todayIst } from '@/format/dates';
import type { Language } from '@/i18n/languages';

import { problemOf } from './composition';
import { findSubstitutes } from './findSubstitutes';
import { substituteTexts } from './substituteTexts';
import { groupsWith } from './substitutionGroup';
import type { Product } from '../catalog/product';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';

/** What could be sold in place of a product: only what a pharmacist has confirmed or approved. */
export function substituteRoutes({ get }: Api, { state, now }: Service): void {
  const products = byId(state.products, 'product.not_found');

  get(
    '/catalog/products/:id/substitutes',
    'inventory.view',
    products,
    (product, { branch, language }): SubstituteLookup => {
      const groups = groupsWith(state, product);
      const approved = groups.filter(({ status }) => status === 'Approved');
      return {
        productName: product.name,
        schedule: product.schedule,
        notice: null,
        reviewRequired: needsRegistration(product),
        ...compositionStatus(state, product, language),
        ...findSubstitutes(state, branch, product, approved, todayIst(now())),
        approvedGroups: approved.length,
        groupsAwaitingApproval: groups.length - approved.length,
      };
    },
  );
}

function compositionStatus({ compositions }: State, product: Product, language: Language) {
  const texts = substituteTexts(language);
  const composition = compositions.get(product.id);
  if (!composition) return { compositionStatus: 'NotStructured', compositionMessage: texts.notConfirmed };
  const problem = problemOf(composition, product);
  return problem
    ? { compositionStatus: 'NotMatchable', compositionMessage: texts[problem] }
    : { compositionStatus: 'Matched', compositionMessage: null };
}
