import type { Type } from '@angular/core';

type Load = () => Promise<Type<unknown>>;

const notAvailable: Load = () => import('@app/common/not-available/not-available.page').then(m => m.NotAvailablePage);

/**
 * Everything that opens over a page, by the name of its class, loaded when first opened.
 * What isn't built yet leads to one plain page; building it means changing its line.
 */
export const MODALS = {
  HelpSupportPage: notAvailable,
  CountryListPage: notAvailable,
  StateListPage: notAvailable,
  CityListPage: notAvailable,
  UnitListPage: notAvailable,
  PaymentGuaranteeFormPage: notAvailable,
  FinancialProofPage: notAvailable,
  InternationalAddBankAccountPage: notAvailable,
} satisfies Record<string, Load>;

/** Small questions and notices with injected data. */
export const DIALOGS = {
  AppVersionUpdatePopupComponent: notAvailable,
  YourLimitPopupComponent: notAvailable,
} satisfies Record<string, Load>;

export type ModalKey = keyof typeof MODALS;
export type DialogKey = keyof typeof DIALOGS;
