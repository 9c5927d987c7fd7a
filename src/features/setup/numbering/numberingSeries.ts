import type { ApiClient } from '@/api/createApiClient';

import type { DocumentType } from './documentTypes';

/** How one branch numbers one kind of document. */
export interface NumberingSeries {
  id: string;
  branchId: string;
  branchCode: string;
  documentType: DocumentType;
  /** With {BRANCH}, {FY} or {FYSHORT} in it; the running number follows. */
  prefixTemplate: string;
  /** Digits of the running number. */
  padWidth: number;
  /** False once it is retired; then it issues no more numbers. */
  isActive: boolean;
  nextNumberThisYear: string;
  issuedThisYear: number;
}

export function fetchNumbering(api: ApiClient): Promise<NumberingSeries[]> {
  return api.get('/api/v1/document-numbering');
}
