/*
 * Describes the setup screens twice: to the type checker by the parameters they take, and to the
 * navigator by title and component. A new screen needs an entry in both places under the same
 * name. The components come through one deferred import of './screens', and the staff screens are
 * joined on at the end.
 */
import { USER_SCREENS } from '@/features/staff/routes';
import { laterScreens } from '@/navigation/laterScreens';
import type { ScreenRoute } from '@/navigation/routes';

import type { PrinterProfile } from './printers/printerProfile';
import type { GstRateRule } from './taxMaster/gstRateRule';
import type { HsnCode } from './taxMaster/hsnCode';

/**
 * TypeScript merges this interface with other declarations of `RootParamList`, so a name declared
 * elsewhere as well must have the same type there.
 */
declare global {
  namespace ReactNavigation {
    interface RootParamList {
      /**
       * `undefined` alone means that a screen takes no parameters. In a union, as with `Branches`,
       * it means that they may be left out.
       */
      Setup: undefined;
      Readiness: undefined;
      /** Comes to the branch, if one is named. */
      Branches: { branchId: string } | undefined;
      /** Without an id it is a new branch. */
      BranchForm: { id: string } | undefined;
      GstRegistrations: undefined;
      DocumentNumbering: { branchId: string } | undefined;
      FinancialYears: undefined;
      PaymentMethods: undefined;
      PrinterProfiles: undefined;
      /** Without a profile it is a new one. */
      PrinterProfileForm: { profile: PrinterProfile } | undefined;
      Organization: undefined;
      BusinessSettings: undefined;
      AiSettings: undefined;
      CustomerImport: undefined;
      SupplierImport: undefined;
      TaxMaster: undefined;
      /**
       * The id is required here, unlike that of `BranchForm`, because there is no `undefined` in
       * the type.
       */
      HsnDetail: { id: string };
      HsnImport: undefined;
      /** Without a rule it is a new one of the code. */
      RateRuleForm: { hsn: HsnCode; rule?: GstRateRule };
    }
  }
}

/**
 * The import stands inside a function, so the module is not loaded by this line but when that
 * function is called. The strings passed to `screen` below name the screens of that module.
 */
const screen = laterScreens(() => import('./screens'));

/**
 * The titles are plain strings that do not pass through `t`.
 */
export const SETUP_SCREENS: readonly ScreenRoute[] = [
  { name: 'Setup', title: 'Business setup', component: screen('SetupHomeScreen') },
  { name: 'Branches', title: 'Branches', component: screen('BranchesScreen') },
  { name: 'BranchForm', title: 'Branch', component: screen('BranchFormScreen') },
  { name: 'GstRegistrations', title: 'GST registrations', component: screen('GstRegistrationsScreen') },
  { name: 'DocumentNumbering', title: 'Document numbering', component: screen('DocumentNumberingScreen') },
  { name: 'PaymentMethods', title: 'Payment methods', component: screen('PaymentMethodsScreen') },
  { name: 'PrinterProfiles', title: 'Printers', component: screen('PrinterProfilesScreen') },
  { name: 'PrinterProfileForm', title: 'Printer', component: screen('PrinterProfileFormScreen') },
  { name: 'TaxMaster', title: 'HSN codes and GST rates', component: screen('TaxMasterScreen') },
  { name: 'HsnDetail', title: 'HSN code', component: screen('HsnDetailScreen') },
  { name: 'HsnImport', title: 'Import HSN rates', component: screen('HsnImportScreen') },
  { name: 'RateRuleForm', title: 'GST rate', component: screen('RateRuleFormScreen') },
  { name: 'Readiness', title: 'Go-live checklist', component: screen('ReadinessScreen') },
  { name: 'FinancialYears', title: 'Financial years', component: screen('FinancialYearsScreen') },
  { name: 'Organization', title: 'Business profile', component: screen('OrganizationScreen') },
  { name: 'BusinessSettings', title: 'Business settings', component: screen('BusinessSettingsScreen') },
  { name: 'AiSettings', title: 'AI features', component: screen('AiSettingsScreen') },
  { name: 'CustomerImport', title: 'Import customers', component: screen('CustomerImportScreen') },
  { name: 'SupplierImport', title: 'Import suppliers', component: screen('SupplierImportScreen') },
  ...USER_SCREENS,
];
