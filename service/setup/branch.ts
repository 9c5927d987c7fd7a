import type { Address } from '../customers/customer';

export interface Branch {
  id: string;
  organizationId: string;
  code: string;
  name: string;
  stateCode: string;
  address: Address | null;
  phone: string | null;
  gstin: string | null;
  drugLicenceNumbers: string | null;
}
