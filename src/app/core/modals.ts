import type { Type } from '@angular/core';
import type { ModalLook } from './overlays';

type Load = () => Promise<Type<unknown>>;

const notAvailable: Load = () => import('@app/common/not-available/not-available.page').then(m => m.NotAvailablePage);

/**
 * Everything that opens over a page, by the name of its class, loaded when first opened.
 * What isn't built yet leads to one plain page; building it means changing its line.
 */
export const MODALS = {
  PhoneCountryPage: () => import('@app/ui/phone-country.page').then(m => m.PhoneCountryPage),

  HelpSupportPage: () => import('@app/vemo/menus/help-support/help-support.page').then(m => m.HelpSupportPage),
  CountryListPage: () => import('@app/common/country-list/country-list.page').then(m => m.CountryListPage),
  StateListPage: () => import('@app/common/state-list/state-list.page').then(m => m.StateListPage),
  CityListPage: () => import('@app/common/city-list/city-list.page').then(m => m.CityListPage),
  UnitListPage: () => import('@app/common/unit-list/unit-list.page').then(m => m.UnitListPage),
  CountrySinglePage: () => import('@app/common/country-single/country-single.page').then(m => m.CountrySinglePage),
  CountryMultiplePage: () => import('@app/common/country-multiple/country-multiple.page').then(m => m.CountryMultiplePage),
  PortListPage: () => import('@app/vemo/port/port-list/port-list.page').then(m => m.PortListPage),
  PortMultiplePage: () => import('@app/common/port-multiple/port-multiple.page').then(m => m.PortMultiplePage),
  CategorySubcategoryMultiModelPage: () =>
    import('@app/common/category-subcategory-multi-model/category-subcategory-multi-model.page').then(
      m => m.CategorySubcategoryMultiModelPage,
    ),
  BusinessCommonFilterPage: () =>
    import('@app/common/business-common-filter/business-common-filter.page').then(m => m.BusinessCommonFilterPage),
  ChooseBankNamePage: () => import('@app/common/choose-bank-name/choose-bank-name.page').then(m => m.ChooseBankNamePage),
  PaymentGuaranteeFormPage: notAvailable,
  FinancialProofPage: () => import('@app/zoltra-payment-guarantee/financial-proof/financial-proof.page').then(m => m.FinancialProofPage),
  UploadBankStatementChooseBottomSheetPage: () =>
    import('@app/zoltra-payment-guarantee/upload-bank-statement-choose-bottom-sheet/upload-bank-statement-choose-bottom-sheet.page').then(
      m => m.UploadBankStatementChooseBottomSheetPage,
    ),
  PgLimitPage: notAvailable,
  InternationalAddBankAccountPage: notAvailable,
  RequirementsCreatePage: notAvailable,
  AddProductPage: notAvailable,
  CreatePostPage: notAvailable,
  UpgradeSilverModalPage: notAvailable,
  SendProposalCreatePage: notAvailable,
  SendEnquiryPage: notAvailable,
  ContactActionSheetPage: notAvailable,
  ReportListPage: notAvailable,
  PreviewFilePage: () => import('@app/common/preview-file/preview-file.page').then(m => m.PreviewFilePage),
  VideoPlayerPage: () => import('@app/common/video-player/video-player.page').then(m => m.VideoPlayerPage),
  BottomSheetVideoPlayerPage: () =>
    import('@app/common/bottom-sheet-video-player/bottom-sheet-video-player.page').then(m => m.BottomSheetVideoPlayerPage),
  UserInvitePage: () => import('@app/vemo/menus/user-invite/user-invite.page').then(m => m.UserInvitePage),
  ChatConnectionBottomSheetPage: () =>
    import('@app/vemo/home-v1/chat-connection-bottom-sheet/chat-connection-bottom-sheet.page').then(m => m.ChatConnectionBottomSheetPage),
  ShareBottomSheetPage: () => import('@app/vemo/home-v1/share-bottom-sheet/share-bottom-sheet.page').then(m => m.ShareBottomSheetPage),
  ZoltraGlobalTradesPage: () => import('@app/zoltra-global-trades/zoltra-global-trades.page').then(m => m.ZoltraGlobalTradesPage),
  TpaDetailBottomSheetPage: () =>
    import('@app/tpa/tpa-detail-bottom-sheet/tpa-detail-bottom-sheet.page').then(m => m.TpaDetailBottomSheetPage),
  PgDocumentSubmittedSucessfullyPage: notAvailable,
  DeliveryNoteDetailPage: () =>
    import('@app/vemo/delivery-note/delivery-note-detail/delivery-note-detail.page').then(m => m.DeliveryNoteDetailPage),
  DocumentExpiredModalPage: () =>
    import('@app/zg-loan/document-expired-modal/document-expired-modal.page').then(m => m.DocumentExpiredModalPage),
  VideoKycBottomSheetPage: () =>
    import('@app/zg-loan/video-kyc-bottom-sheet/video-kyc-bottom-sheet.page').then(m => m.VideoKycBottomSheetPage),
} satisfies Record<string, Load>;

/** Small questions and notices with injected data. */
export const DIALOGS = {
  QuestionComponent: () => import('@app/ui/question.component').then(m => m.QuestionComponent),

  AppVersionUpdatePopupComponent: () =>
    import('@app/common/app-version-update-popup/app-version-update-popup.component').then(m => m.AppVersionUpdatePopupComponent),
  CompleteKycDialogComponent: () =>
    import('@app/vemo/menus/complete-kyc-dialog/complete-kyc-dialog.component').then(m => m.CompleteKycDialogComponent),
  YourLimitPopupComponent: () =>
    import('@app/vemo/discover/your-limit-popup/your-limit-popup.component').then(m => m.YourLimitPopupComponent),
  LastNameDialogComponent: () => import('@app/vemo/last-name-dialog/last-name-dialog.component').then(m => m.LastNameDialogComponent),
  ImporterExporterPopupComponent: () =>
    import('@app/zoltra-oms/importer-exporter-popup/importer-exporter-popup.component').then(m => m.ImporterExporterPopupComponent),
  PreviewPdfComponent: () => import('@app/common/preview-pdf/preview-pdf.component').then(m => m.PreviewPdfComponent),
  HomeInitailDialogComponent: () =>
    import('@app/common/home-initail-dialog/home-initail-dialog.component').then(m => m.HomeInitailDialogComponent),
  PostCardBasicDialogComponent: () =>
    import('@app/common/post-card-basic-dialog/post-card-basic-dialog.component').then(m => m.PostCardBasicDialogComponent),
  AcceptTermsDialogComponent: () =>
    import('@app/common/accept-terms-dialog/accept-terms-dialog.component').then(m => m.AcceptTermsDialogComponent),
  AcknowledgementPopupComponent: () =>
    import('@app/vemo/home-v1/acknowledgement/acknowledgement-popup/acknowledgement-popup.component').then(
      m => m.AcknowledgementPopupComponent,
    ),
  BankStatementStatusDialogComponent: () =>
    import('@app/zoltra-payment-guarantee/bank-statement-status-dialog/bank-statement-status-dialog.component').then(
      m => m.BankStatementStatusDialogComponent,
    ),
  PgApplicationVerifiedDialogComponent: () =>
    import('@app/zoltra-payment-guarantee/pg-application-verified-dialog/pg-application-verified-dialog.component').then(
      m => m.PgApplicationVerifiedDialogComponent,
    ),
  OrderOtpComponent: () => import('@app/vemo/home-v1/pending-tasks/order-otp/order-otp.component').then(m => m.OrderOtpComponent),
  DeliveryNoteOtpPage: () => import('@app/vemo/delivery-note/delivery-note-otp/delivery-note-otp.page').then(m => m.DeliveryNoteOtpPage),
} satisfies Record<string, Load>;

export type ModalKey = keyof typeof MODALS;

/** What looks the same wherever it is opened from. All else fills the screen, unless its opener says otherwise. */
export const LOOKS: Partial<Record<ModalKey, ModalLook>> = {
  HelpSupportPage: 'sheet',
  BottomSheetVideoPlayerPage: 'sheet',
  UploadBankStatementChooseBottomSheetPage: 'sheet',
  ChatConnectionBottomSheetPage: 'sheet',
  ShareBottomSheetPage: 'sheet',
  DocumentExpiredModalPage: 'sheet',
  VideoKycBottomSheetPage: 'sheet',
  DeliveryNoteDetailPage: 'sheet',
  ZoltraGlobalTradesPage: 'picker',
  TpaDetailBottomSheetPage: 'picker',
  CountryListPage: 'picker',
  StateListPage: 'picker',
  CityListPage: 'picker',
  UnitListPage: 'picker',
  CountrySinglePage: 'picker',
  CountryMultiplePage: 'picker',
  PortListPage: 'picker',
  PortMultiplePage: 'picker',
  CategorySubcategoryMultiModelPage: 'picker',
  BusinessCommonFilterPage: 'picker',
};
export type DialogKey = keyof typeof DIALOGS;
