// All modals and dialogs of the app. `Overlays` opens them by their name in these tables.

import type { InputSignal, Type } from '@angular/core';
import { NoInternetPage } from '@app/common/no-internet/no-internet.page';
import type { ModalLook, ModalOverrides } from './overlays';

type Load<T = unknown> = () => Promise<Type<T>>;

/** One page for the forms of all trade services: it reads the fields of each from a table. */
const serviceForm = () => import('@app/vemo/service-form/service-form.page').then(m => m.ServiceFormPage);

export interface Modal<T = unknown> {
  load: Load<T>;
  look: ModalLook;
}
const withLook =
  (look: ModalLook) =>
  <T>(load: Load<T>): Modal<T> => ({ load, look });
const page = withLook('page');
const sheet = withLook('sheet');
const picker = withLook('picker');
/**
 * Loads a page together with the one that confirms its success. If the connection dropped right after a payment and the
 * confirmation couldn't load, the user would pay again.
 */
const withSuccessPage =
  <T>(load: Load<T>, ...successPages: (() => Promise<unknown>)[]): Load<T> =>
  async () =>
    (await Promise.all([load(), ...successPages.map(outcome => outcome())]))[0];

/**
 * All modals by the name of their class, loaded when they first open. Each looks the same wherever it opens, unless the
 * caller changes that.
 */
export const MODALS = {
  // The app itself
  NoInternetPage: page(async () => NoInternetPage), // Not lazy-loaded, because there is no network when it is needed.
  PhoneCountryPage: picker(() => import('@app/ui/phone-country.page').then(m => m.PhoneCountryPage)),
  CurrencyPage: picker(() => import('@app/ui/currency.page').then(m => m.CurrencyPage)),

  // Account menu
  HelpSupportPage: sheet(() => import('@app/vemo/menus/help-support/help-support.page').then(m => m.HelpSupportPage)),
  UserInvitePage: page(() => import('@app/vemo/menus/user-invite/user-invite.page').then(m => m.UserInvitePage)),

  // Pickers and viewers
  CountryListPage: picker(() => import('@app/common/country-list/country-list.page').then(m => m.CountryListPage)),
  StateListPage: picker(() => import('@app/common/state-list/state-list.page').then(m => m.StateListPage)),
  CityListPage: picker(() => import('@app/common/city-list/city-list.page').then(m => m.CityListPage)),
  UnitListPage: picker(() => import('@app/common/unit-list/unit-list.page').then(m => m.UnitListPage)),
  CountrySinglePage: picker(() => import('@app/common/country-single/country-single.page').then(m => m.CountrySinglePage)),
  CountryMultiplePage: picker(() => import('@app/common/country-multiple/country-multiple.page').then(m => m.CountryMultiplePage)),
  PortListPage: picker(() => import('@app/vemo/port/port-list/port-list.page').then(m => m.PortListPage)),
  PortMultiplePage: picker(() => import('@app/common/port-multiple/port-multiple.page').then(m => m.PortMultiplePage)),
  CategorySubcategoryMultiModelPage: picker(() =>
    import('@app/common/category-subcategory-multi-model/category-subcategory-multi-model.page').then(
      m => m.CategorySubcategoryMultiModelPage,
    ),
  ),
  BusinessCommonFilterPage: picker(() =>
    import('@app/common/business-common-filter/business-common-filter.page').then(m => m.BusinessCommonFilterPage),
  ),
  PreviewFilePage: page(() => import('@app/common/preview-file/preview-file.page').then(m => m.PreviewFilePage)),
  VideoPlayerPage: page(() => import('@app/common/video-player/video-player.page').then(m => m.VideoPlayerPage)),
  BottomSheetVideoPlayerPage: sheet(() =>
    import('@app/common/bottom-sheet-video-player/bottom-sheet-video-player.page').then(m => m.BottomSheetVideoPlayerPage),
  ),

  // Home
  ChatConnectionBottomSheetPage: sheet(() =>
    import('@app/vemo/home-v1/chat-connection-bottom-sheet/chat-connection-bottom-sheet.page').then(m => m.ChatConnectionBottomSheetPage),
  ),
  ShareBottomSheetPage: sheet(() =>
    import('@app/vemo/home-v1/share-bottom-sheet/share-bottom-sheet.page').then(m => m.ShareBottomSheetPage),
  ),

  // Business pages and reviews
  WriteReviewPage: page(() => import('@app/vemo/profile/write-review/write-review.page').then(m => m.WriteReviewPage)),
  ReviewReplyPage: page(() => import('@app/vemo/profile/review-reply/review-reply.page').then(m => m.ReviewReplyPage)),
  DetailedReviewModelPage: page(() =>
    import('@app/vemo/profile/detailed-review-model/detailed-review-model.page').then(m => m.DetailedReviewModelPage),
  ),
  DisclaimerModelSheetPage: sheet(() =>
    import('@app/vemo/profile/disclaimer-model-sheet/disclaimer-model-sheet.page').then(m => m.DisclaimerModelSheetPage),
  ),
  BusinessInsightsModelPage: sheet(() =>
    import('@app/vemo/profile/business-insights-model/business-insights-model.page').then(m => m.BusinessInsightsModelPage),
  ),
  SilverBadgePopupPage: sheet(() =>
    import('@app/vemo/profile/silver-badge-popup/silver-badge-popup.page').then(m => m.SilverBadgePopupPage),
  ),

  // Membership tiers
  UpgradeSilverModalPage: page(() =>
    import('@app/vemo/home/upgrade-silver-modal/upgrade-silver-modal.page').then(m => m.UpgradeSilverModalPage),
  ),
  UpgradeSilverFaqPage: page(() => import('@app/vemo/home/upgrade-silver-faq/upgrade-silver-faq.page').then(m => m.UpgradeSilverFaqPage)),
  UpgradeSuccessfullyPage: page(() =>
    import('@app/vemo/home/upgrade-successfully/upgrade-successfully.page').then(m => m.UpgradeSuccessfullyPage),
  ),
  AnnualSalesRevenuePopupPage: picker(() =>
    import('@app/vemo/home/annual-sales-revenue-popup/annual-sales-revenue-popup.page').then(m => m.AnnualSalesRevenuePopupPage),
  ),
  BusinessLanguagePopupPage: picker(() =>
    import('@app/vemo/home/business-language-popup/business-language-popup.page').then(m => m.BusinessLanguagePopupPage),
  ),
  PaymentModePopupPage: picker(() => import('@app/vemo/home/payment-mode-popup/payment-mode-popup.page').then(m => m.PaymentModePopupPage)),
  BusinessCardImageModalPage: page(() =>
    import('@app/vemo/home/business-card-image-modal/business-card-image-modal.page').then(m => m.BusinessCardImageModalPage),
  ),
  CreateOwnerFormPage: page(() => import('@app/vemo/home/create-owner-form/create-owner-form.page').then(m => m.CreateOwnerFormPage)),
  EditOwnerFormPage: page(() => import('@app/vemo/home/edit-owner-form/edit-owner-form.page').then(m => m.EditOwnerFormPage)),
  OwnerDetailViewPage: page(() => import('@app/vemo/home/owner-detail-view/owner-detail-view.page').then(m => m.OwnerDetailViewPage)),

  // Requirements
  RequirementsCreatePage: page(() =>
    import('@app/vemo/requirements/requirements-create/requirements-create.page').then(m => m.RequirementsCreatePage),
  ),
  RfqSuccesfullyPage: page(() => import('@app/vemo/requirements/rfq-succesfully/rfq-succesfully.page').then(m => m.RfqSuccesfullyPage)),
  RecommendedSellersPage: page(() =>
    import('@app/vemo/requirements/recommended-sellers/recommended-sellers.page').then(m => m.RecommendedSellersPage),
  ),
  RequirementTypeFilterPage: page(() =>
    import('@app/vemo/requirements/requirement-type-filter/requirement-type-filter.page').then(m => m.RequirementTypeFilterPage),
  ),
  RequirementsListFilterPage: page(() =>
    import('@app/vemo/requirements/requirements-list-filter/requirements-list-filter.page').then(m => m.RequirementsListFilterPage),
  ),
  RequirementSortFilterPage: sheet(() =>
    import('@app/vemo/requirements/requirement-sort-filter/requirement-sort-filter.page').then(m => m.RequirementSortFilterPage),
  ),

  // Enquiries and proposals
  SendProposalCreatePage: page(() =>
    import('@app/vemo/requirements/send-proposal-create/send-proposal-create.page').then(m => m.SendProposalCreatePage),
  ),
  SendEnquiryPage: page(() => import('@app/vemo/requirements/send-enquiry/send-enquiry.page').then(m => m.SendEnquiryPage)),
  AnswerSheetPage: sheet(() => import('@app/vemo/requirements/answers/answer-sheet.page').then(m => m.AnswerSheetPage)),
  ProposalFilterPage: sheet(() => import('@app/vemo/requirements/proposal-filter/proposal-filter.page').then(m => m.ProposalFilterPage)),

  // Products
  AddProductPage: page(() => import('@app/vemo/products/add-product/add-product.page').then(m => m.AddProductPage)),
  ViewMarketPriceListPage: picker(() =>
    import('@app/vemo/products/view-market-price-list/view-market-price-list.page').then(m => m.ViewMarketPriceListPage),
  ),
  ProductSellerPricesListPage: page(() =>
    import('@app/vemo/products/product-seller-prices-list/product-seller-prices-list.page').then(m => m.ProductSellerPricesListPage),
  ),

  // Network and chat
  ContactActionSheetPage: picker(() =>
    import('@app/vemo/network/contact-action-sheet/contact-action-sheet.page').then(m => m.ContactActionSheetPage),
  ),

  // Feed
  CreatePostPage: page(() => import('@app/vemo/post/create-post/create-post.page').then(m => m.CreatePostPage)),
  ReportListPage: sheet(() => import('@app/vemo/post/report-list/report-list.page').then(m => m.ReportListPage)),
  PostDetailViewPage: page(() => import('@app/vemo/post/post-detail-view/post-detail-view.page').then(m => m.PostDetailViewPage)),
  TagProductListPage: picker(() => import('@app/vemo/post/tag-product-list/tag-product-list.page').then(m => m.TagProductListPage)),
  TagRequirementsPage: picker(() => import('@app/vemo/post/tag-requirements/tag-requirements.page').then(m => m.TagRequirementsPage)),

  // Verification
  PaymentGuaranteeFormPage: page(() =>
    import('@app/zoltra-payment-guarantee/payment-guarantee-form/payment-guarantee-form.page').then(m => m.PaymentGuaranteeFormPage),
  ),
  VerificationDocumentPage: page(() =>
    import('@app/vemo/profile/verification-document/verification-document.page').then(m => m.VerificationDocumentPage),
  ),
  KycVerificationAadharPhoneNumberPage: page(() =>
    import('@app/vemo/profile/kyc-verification-aadhar-phone-number/kyc-verification-aadhar-phone-number.page').then(
      m => m.KycVerificationAadharPhoneNumberPage,
    ),
  ),
  KycVerificationAadharOtpPage: page(() =>
    import('@app/vemo/profile/kyc-verification-aadhar-otp/kyc-verification-aadhar-otp.page').then(m => m.KycVerificationAadharOtpPage),
  ),
  KycVerificationAadharDocuUploadPage: page(() =>
    import('@app/vemo/profile/kyc-verification-aadhar-docu-upload/kyc-verification-aadhar-docu-upload.page').then(
      m => m.KycVerificationAadharDocuUploadPage,
    ),
  ),
  KycNotesPage: page(() => import('@app/zoltra-payment-guarantee/kyc-notes/kyc-notes.page').then(m => m.KycNotesPage)),

  // Orders
  NewBusinessCreatePage: page(() =>
    import('@app/zoltra-global-pay/new-business-create/new-business-create.page').then(m => m.NewBusinessCreatePage),
  ),
  OmsOrderCreatePage: page(() => import('@app/zoltra-oms/oms-order-create/oms-order-create.page').then(m => m.OmsOrderCreatePage)),
  PgConsentPdfPage: page(() => import('@app/zoltra-oms/pg-consent-pdf/pg-consent-pdf.page').then(m => m.PgConsentPdfPage)),
  OrderAnnexurePdfPage: page(() => import('@app/zoltra-oms/order-annexure-pdf/order-annexure-pdf.page').then(m => m.OrderAnnexurePdfPage)),
  OmsOtpPage: page(
    withSuccessPage(
      () => import('@app/zoltra-oms/oms-otp/oms-otp.page').then(m => m.OmsOtpPage),
      () => import('@app/zoltra-oms/order-initiated-successfully/order-initiated-successfully.page'),
      () => import('@app/zoltra-oms/oms-order-placed-successfully/oms-order-placed-successfully.page'),
    ),
  ),
  OrderInitiatedSuccessfullyPage: page(() =>
    import('@app/zoltra-oms/order-initiated-successfully/order-initiated-successfully.page').then(m => m.OrderInitiatedSuccessfullyPage),
  ),
  OmsOrderPlacedSuccessfullyPage: page(() =>
    import('@app/zoltra-oms/oms-order-placed-successfully/oms-order-placed-successfully.page').then(m => m.OmsOrderPlacedSuccessfullyPage),
  ),
  OmsOrderCloseInitiatedPage: page(() =>
    import('@app/zoltra-oms/oms-order-close-initiated/oms-order-close-initiated.page').then(m => m.OmsOrderCloseInitiatedPage),
  ),
  OmsOrderCloseSuccessfullyPage: page(() =>
    import('@app/zoltra-oms/oms-order-close-successfully/oms-order-close-successfully.page').then(m => m.OmsOrderCloseSuccessfullyPage),
  ),
  OmsMyOrderFilterPage: page(() =>
    import('@app/zoltra-oms/oms-my-order-filter/oms-my-order-filter.page').then(m => m.OmsMyOrderFilterPage),
  ),
  OmsMyOrderDetailCloseBottomPage: sheet(() =>
    import('@app/zoltra-oms/oms-my-order-detail-close-bottom/oms-my-order-detail-close-bottom.page').then(
      m => m.OmsMyOrderDetailCloseBottomPage,
    ),
  ),
  OmsRecordPaymentPage: page(() => import('@app/zoltra-oms/oms-record-payment/oms-record-payment.page').then(m => m.OmsRecordPaymentPage)),
  OmsOrderDetailDocumentUploadPage: page(() =>
    import('@app/zoltra-oms/oms-order-detail-document-upload/oms-order-detail-document-upload.page').then(
      m => m.OmsOrderDetailDocumentUploadPage,
    ),
  ),
  OrderUpdateDetailsPage: page(() =>
    import('@app/zoltra-oms/order-update-details/order-update-details.page').then(m => m.OrderUpdateDetailsPage),
  ),
  PlaceOrderPage: page(
    withSuccessPage(
      () => import('@app/zoltra-oms/place-order/place-order.page').then(m => m.PlaceOrderPage),
      () => import('@app/zoltra-oms/order-successfully/order-successfully.page'),
    ),
  ),
  OrderSuccessfullyPage: page(() =>
    import('@app/zoltra-oms/order-successfully/order-successfully.page').then(m => m.OrderSuccessfullyPage),
  ),
  DeliveryNoteDetailPage: sheet(() =>
    import('@app/vemo/delivery-note/delivery-note-detail/delivery-note-detail.page').then(m => m.DeliveryNoteDetailPage),
  ),

  // Trade services
  CustomisedEscrowFormPage: page(serviceForm),
  PostShipmentFinanceFormPage: page(serviceForm),
  FrieghtForwardingFormPage: page(serviceForm),
  QualityInspectionFormPage: page(serviceForm),
  TransactionInsuranceFormPage: page(serviceForm),
  BusinessVerificationFormPage: page(serviceForm),
  ServiceSuccessfullyPage: page(() =>
    import('@app/vemo/service-form/service-successfully/service-successfully.page').then(m => m.ServiceSuccessfullyPage),
  ),
  SummaryDetailPage: page(() => import('@app/vemo/service-form/summary-detail/summary-detail.page').then(m => m.SummaryDetailPage)),
  PaymentDetailPage: page(() => import('@app/vemo/my-services/payment-detail/payment-detail.page').then(m => m.PaymentDetailPage)),
  FfProductListModalPage: picker(() =>
    import('@app/vemo/my-services/ff-product-list-modal/ff-product-list-modal.page').then(m => m.FfProductListModalPage),
  ),
  SelectContainerListPage: sheet(() =>
    import('@app/vemo/my-services/select-container-list/select-container-list.page').then(m => m.SelectContainerListPage),
  ),
  ConatinerDetailsModalPage: sheet(() =>
    import('@app/vemo/service-form/conatiner-details-modal/conatiner-details-modal.page').then(m => m.ConatinerDetailsModalPage),
  ),
  AddNewBusinessImporterPage: page(() =>
    import('@app/vemo/service-form/add-new-business-importer/add-new-business-importer.page').then(m => m.AddNewBusinessImporterPage),
  ),
  ImporterListPage: picker(() => import('@app/vemo/service-form/importer-list/importer-list.page').then(m => m.ImporterListPage)),

  // Wallet
  AddAccountPage: page(() => import('@app/zoltra-global-pay/add-account/add-account.page').then(m => m.AddAccountPage)),
  PhoneNumberEditPage: page(() =>
    import('@app/zoltra-global-pay/phone-number-edit/phone-number-edit.page').then(m => m.PhoneNumberEditPage),
  ),
  BusinessTypeModalPage: page(() => import('@app/common/business-type-modal/business-type-modal.page').then(m => m.BusinessTypeModalPage)),
  KycVerificationPage: page(() => import('@app/zoltra-global-pay/kyc-verification/kyc-verification.page').then(m => m.KycVerificationPage)),
  KycVerificationSuccessPage: page(() =>
    import('@app/zoltra-global-pay/kyc-verification-success/kyc-verification-success.page').then(m => m.KycVerificationSuccessPage),
  ),
  KycVerifiedSuccessPage: page(() =>
    import('@app/zoltra-global-pay/kyc-verified-success/kyc-verified-success.page').then(m => m.KycVerifiedSuccessPage),
  ),
  MoneyAddedSuccessfullyPage: page(() =>
    import('@app/zoltra-global-pay/money-added-successfully/money-added-successfully.page').then(m => m.MoneyAddedSuccessfullyPage),
  ),
  TransactionDetailsPage: page(() =>
    import('@app/zoltra-global-pay/transaction-details/transaction-details.page').then(m => m.TransactionDetailsPage),
  ),
  BankAccountDetailsPage: page(() =>
    import('@app/zoltra-global-pay/bank-account-details/bank-account-details.page').then(m => m.BankAccountDetailsPage),
  ),
  ChooseBankNamePage: page(() => import('@app/common/choose-bank-name/choose-bank-name.page').then(m => m.ChooseBankNamePage)),
  InternationalAddBankAccountPage: page(() =>
    import('@app/vemo/menus/international-add-bank-account/international-add-bank-account.page').then(
      m => m.InternationalAddBankAccountPage,
    ),
  ),

  // Money leaving the wallet
  OtpVerificationPage: page(
    withSuccessPage(
      () => import('@app/zoltra-global-pay/otp-verification/otp-verification.page').then(m => m.OtpVerificationPage),
      () => import('@app/zoltra-global-pay/withdrawal-successful/withdrawal-successful.page'),
      () => import('@app/zoltra-global-pay/payment-success-popup/payment-success-popup.page'),
    ),
  ),
  BankAccountListBottomsheetPage: sheet(() =>
    import('@app/zoltra-global-pay/bank-account-list-bottomsheet/bank-account-list-bottomsheet.page').then(
      m => m.BankAccountListBottomsheetPage,
    ),
  ),
  WithdrawalSuccessfulPage: page(() =>
    import('@app/zoltra-global-pay/withdrawal-successful/withdrawal-successful.page').then(m => m.WithdrawalSuccessfulPage),
  ),
  PaymentSuccessPopupPage: page(() =>
    import('@app/zoltra-global-pay/payment-success-popup/payment-success-popup.page').then(m => m.PaymentSuccessPopupPage),
  ),
  ZoltraPayRecordPaymentPage: page(() =>
    import('@app/zoltra-global-pay/zoltra-pay-record-payment/zoltra-pay-record-payment.page').then(m => m.ZoltraPayRecordPaymentPage),
  ),

  // Trade payables, documents and the partners' modules
  PaymentMilestonePage: sheet(() => import('@app/vemo/payments/sheets/payment-milestone.page').then(m => m.PaymentMilestonePage)),
  PayablesBottomSheetPage: sheet(() => import('@app/vemo/payments/sheets/information-sheets').then(m => m.PayablesBottomSheetPage)),
  UnusedAmountsBottomSheetPage: sheet(() =>
    import('@app/vemo/payments/sheets/information-sheets').then(m => m.UnusedAmountsBottomSheetPage),
  ),
  ZoltraGlobalTradesPage: picker(() => import('@app/zoltra-global-trades/zoltra-global-trades.page').then(m => m.ZoltraGlobalTradesPage)),
  TpaDetailBottomSheetPage: picker(() =>
    import('@app/tpa/tpa-detail-bottom-sheet/tpa-detail-bottom-sheet.page').then(m => m.TpaDetailBottomSheetPage),
  ),

  // Payment guarantee
  FinancialProofPage: page(() =>
    import('@app/zoltra-payment-guarantee/financial-proof/financial-proof.page').then(m => m.FinancialProofPage),
  ),
  UploadBankStatementChooseBottomSheetPage: sheet(() =>
    import('@app/zoltra-payment-guarantee/upload-bank-statement-choose-bottom-sheet/upload-bank-statement-choose-bottom-sheet.page').then(
      m => m.UploadBankStatementChooseBottomSheetPage,
    ),
  ),
  PgLimitPage: page(() => import('@app/zoltra-payment-guarantee/pg-limit/pg-limit.page').then(m => m.PgLimitPage)),
  PgDocumentSubmittedSucessfullyPage: page(() =>
    import('@app/zoltra-payment-guarantee/pg-document-submitted-sucessfully/pg-document-submitted-sucessfully.page').then(
      m => m.PgDocumentSubmittedSucessfullyPage,
    ),
  ),
  PgBadgeDialogPage: sheet(() =>
    import('@app/zoltra-payment-guarantee/pg-badge-dialog/pg-badge-dialog.page').then(m => m.PgBadgeDialogPage),
  ),
  PgApplicationRejectPage: page(() =>
    import('@app/zoltra-payment-guarantee/pg-application-reject/pg-application-reject.page').then(m => m.PgApplicationRejectPage),
  ),

  // Trade credit
  AvailableLoanProgramBottomSheetPage: sheet(() =>
    import('@app/zg-loan/available-loan-program-bottom-sheet/available-loan-program-bottom-sheet.page').then(
      m => m.AvailableLoanProgramBottomSheetPage,
    ),
  ),
  AvailableProgramListPage: sheet(() =>
    import('@app/zg-loan/available-program-list/available-program-list.page').then(m => m.AvailableProgramListPage),
  ),
  LoanCalculatorDetailModalPage: page(() =>
    import('@app/zg-loan/loan-calculator-detail-modal/loan-calculator-detail-modal.page').then(m => m.LoanCalculatorDetailModalPage),
  ),
  LoanPaymentConfirmationOtpPage: page(
    withSuccessPage(
      () => import('@app/zg-loan/repayment/loan-payment-confirmation-otp.page').then(m => m.LoanPaymentConfirmationOtpPage),
      () => import('@app/zg-loan/repayment/loan-repayment-successfully.page'),
    ),
  ),
  LoanZoltraPayDetailPage: sheet(() => import('@app/zg-loan/repayment/loan-zoltra-pay-detail.page').then(m => m.LoanZoltraPayDetailPage)),
  LoanRepaymentPayingModalSheetPage: sheet(() =>
    import('@app/zg-loan/repayment/loan-repayment-paying-modal-sheet.page').then(m => m.LoanRepaymentPayingModalSheetPage),
  ),
  LoanRepaymentProceedPayPage: sheet(() =>
    import('@app/zg-loan/repayment/loan-repayment-proceed-pay.page').then(m => m.LoanRepaymentProceedPayPage),
  ),
  LoanRepaymentSuccessfullyPage: page(() =>
    import('@app/zg-loan/repayment/loan-repayment-successfully.page').then(m => m.LoanRepaymentSuccessfullyPage),
  ),
  DocumentExpiredModalPage: sheet(() =>
    import('@app/zg-loan/document-expired-modal/document-expired-modal.page').then(m => m.DocumentExpiredModalPage),
  ),
  VideoKycBottomSheetPage: sheet(() =>
    import('@app/zg-loan/video-kyc-bottom-sheet/video-kyc-bottom-sheet.page').then(m => m.VideoKycBottomSheetPage),
  ),

  // Buy now, pay later
  LoanConsentAcceptModalPage: sheet(() =>
    import('@app/bnpl/consent-steps/loan-consent-accept-modal.page').then(m => m.LoanConsentAcceptModalPage),
  ),
  LoanKfsDocumentPreviewPage: page(() =>
    import('@app/bnpl/consent-steps/loan-kfs-document-preview.page').then(m => m.LoanKfsDocumentPreviewPage),
  ),
  LoanConsentRejectedConfirmModalPage: sheet(() =>
    import('@app/bnpl/consent-steps/loan-consent-rejected-confirm-modal.page').then(m => m.LoanConsentRejectedConfirmModalPage),
  ),
  KnowMoreModalPage: sheet(() => import('@app/bnpl/consent-steps/know-more-modal.page').then(m => m.KnowMoreModalPage)),
  LoanKycStatementPage: page(() => import('@app/bnpl/consent-steps/loan-kyc-statement.page').then(m => m.LoanKycStatementPage)),
  LoanAcceptOtpModalPage: page(() => import('@app/bnpl/consent-steps/loan-accept-otp-modal.page').then(m => m.LoanAcceptOtpModalPage)),
  ChooseRepayLoanPage: sheet(() => import('@app/bnpl/choose-repay-loan/choose-repay-loan.page').then(m => m.ChooseRepayLoanPage)),

  // Directors and finance requests
  DirectorSelectionBusinessPage: sheet(() =>
    import('@app/directors/director-selection-business/director-selection-business.page').then(m => m.DirectorSelectionBusinessPage),
  ),
  EditDirectorInfoPage: page(() => import('@app/directors/edit-director-info/edit-director-info.page').then(m => m.EditDirectorInfoPage)),
  GetSellerListPage: picker(() => import('@app/finance-requests/get-seller-list/get-seller-list.page').then(m => m.GetSellerListPage)),
  GetProductListPage: picker(() => import('@app/finance-requests/get-product-list/get-product-list.page').then(m => m.GetProductListPage)),
  GetProductDetailsPage: sheet(() =>
    import('@app/finance-requests/get-product-details/get-product-details.page').then(m => m.GetProductDetailsPage),
  ),
};

/** All small dialogs, which get their data through `Dialog`. */
export const DIALOGS = {
  // The app itself
  AppVersionUpdatePopupComponent: () =>
    import('@app/common/app-version-update-popup/app-version-update-popup.component').then(m => m.AppVersionUpdatePopupComponent),
  QuestionComponent: () => import('@app/ui/question.component').then(m => m.QuestionComponent),

  // Account menu
  CompleteKycDialogComponent: () =>
    import('@app/vemo/menus/complete-kyc-dialog/complete-kyc-dialog.component').then(m => m.CompleteKycDialogComponent),

  // Pickers and viewers
  PreviewPdfComponent: () => import('@app/common/preview-pdf/preview-pdf.component').then(m => m.PreviewPdfComponent),
  AcceptTermsDialogComponent: () =>
    import('@app/common/accept-terms-dialog/accept-terms-dialog.component').then(m => m.AcceptTermsDialogComponent),

  // Home
  LastNameDialogComponent: () => import('@app/vemo/last-name-dialog/last-name-dialog.component').then(m => m.LastNameDialogComponent),
  ImporterExporterPopupComponent: () =>
    import('@app/zoltra-oms/importer-exporter-popup/importer-exporter-popup.component').then(m => m.ImporterExporterPopupComponent),
  HomeInitailDialogComponent: () =>
    import('@app/common/home-initail-dialog/home-initail-dialog.component').then(m => m.HomeInitailDialogComponent),
  PostCardBasicDialogComponent: () =>
    import('@app/common/post-card-basic-dialog/post-card-basic-dialog.component').then(m => m.PostCardBasicDialogComponent),
  AcknowledgementPopupComponent: () =>
    import('@app/vemo/home-v1/acknowledgement/acknowledgement-popup/acknowledgement-popup.component').then(
      m => m.AcknowledgementPopupComponent,
    ),
  OrderOtpComponent: () => import('@app/vemo/home-v1/pending-tasks/order-otp/order-otp.component').then(m => m.OrderOtpComponent),

  // Business pages and reviews
  OwnerDescDialogComponent: () =>
    import('@app/vemo/profile/owner-desc-dialog/owner-desc-dialog.component').then(m => m.OwnerDescDialogComponent),

  // Products
  CollectionNameComponent: () =>
    import('@app/vemo/products/collection-list/collection-name.component').then(m => m.CollectionNameComponent),

  // Membership tiers
  YourLimitPopupComponent: () =>
    import('@app/vemo/discover/your-limit-popup/your-limit-popup.component').then(m => m.YourLimitPopupComponent),

  // Verification
  UserKycInfoDialogComponent: () =>
    import('@app/zoltra-payment-guarantee/user-kyc-info-dialog/user-kyc-info-dialog.component').then(m => m.UserKycInfoDialogComponent),

  // Orders
  ProceedConfirmationDialogComponent: () =>
    import('@app/zoltra-oms/oms-business-list/proceed-confirmation-dialog.component').then(m => m.ProceedConfirmationDialogComponent),
  OmsOrderCreateProductInfoDialogComponent: () =>
    import('@app/zoltra-oms/oms-order-create-product-info-dialog/oms-order-create-product-info-dialog.component').then(
      m => m.OmsOrderCreateProductInfoDialogComponent,
    ),
  OmsMyOrderDisputeDialogComponent: () =>
    import('@app/zoltra-oms/order-dialogs/oms-my-order-dispute-dialog.component').then(m => m.OmsMyOrderDisputeDialogComponent),
  OmsOrderRejectDialogComponent: () =>
    import('@app/zoltra-oms/order-dialogs/oms-order-reject-dialog.component').then(m => m.OmsOrderRejectDialogComponent),
  OmsOrderWithdrawDialogComponent: () =>
    import('@app/zoltra-oms/order-dialogs/oms-order-withdraw-dialog.component').then(m => m.OmsOrderWithdrawDialogComponent),
  OmsCloseOrderDialogComponent: () =>
    import('@app/zoltra-oms/order-dialogs/oms-close-order-dialog.component').then(m => m.OmsCloseOrderDialogComponent),
  TransactionRejectDialogComponent: () =>
    import('@app/zoltra-oms/order-dialogs/transaction-reject-dialog.component').then(m => m.TransactionRejectDialogComponent),
  DeliveryNoteOtpPage: () => import('@app/vemo/delivery-note/delivery-note-otp/delivery-note-otp.page').then(m => m.DeliveryNoteOtpPage),

  // Trade services
  FfTermsConditionDialogPage: () =>
    import('@app/vemo/my-services/ff-terms-condition-dialog/ff-terms-condition-dialog.page').then(m => m.FfTermsConditionDialogPage),
  FfConnectCallDialogComponent: () =>
    import('@app/vemo/my-services/ff-list/ff-dialogs.component').then(m => m.FfConnectCallDialogComponent),
  FfCallReceivedDialogComponent: () =>
    import('@app/vemo/my-services/ff-list/ff-dialogs.component').then(m => m.FfCallReceivedDialogComponent),
  WorkingHourDialogComponent: () => import('@app/vemo/my-services/ff-list/ff-dialogs.component').then(m => m.WorkingHourDialogComponent),
  ContainerDetailDialogComponent: () =>
    import('@app/vemo/service-form/container-detail-dialog/container-detail-dialog.component').then(m => m.ContainerDetailDialogComponent),

  // Wallet
  AccountAddSucessfullyDialogPage: () =>
    import('@app/zoltra-global-pay/account-add-sucessfully-dialog/account-add-sucessfully-dialog.page').then(
      m => m.AccountAddSucessfullyDialogPage,
    ),
  UpiWaitingCancelDialogComponent: () =>
    import('@app/zoltra-global-pay/upi-waiting-payment-page/upi-waiting-cancel-dialog.component').then(
      m => m.UpiWaitingCancelDialogComponent,
    ),

  // Money leaving the wallet
  InsufficientMoneyDialogPage: () =>
    import('@app/zoltra-global-pay/insufficient-money-dialog/insufficient-money-dialog.page').then(m => m.InsufficientMoneyDialogPage),
  PaymentDeclineDialogComponent: () =>
    import('@app/zoltra-global-pay/payment-decline-dialog/payment-decline-dialog.component').then(m => m.PaymentDeclineDialogComponent),

  // Trade payables, documents and the partners' modules
  DownloadConfirmationComponent: () =>
    import('@app/vemo/home-v1/download-confirmation/download-confirmation.component').then(m => m.DownloadConfirmationComponent),

  // Payment guarantee
  BankStatementStatusDialogComponent: () =>
    import('@app/zoltra-payment-guarantee/bank-statement-status-dialog/bank-statement-status-dialog.component').then(
      m => m.BankStatementStatusDialogComponent,
    ),
  PgApplicationVerifiedDialogComponent: () =>
    import('@app/zoltra-payment-guarantee/pg-application-verified-dialog/pg-application-verified-dialog.component').then(
      m => m.PgApplicationVerifiedDialogComponent,
    ),

  // Directors and finance requests
  KycInvitedSuccessfullyDialogComponent: () =>
    import('@app/directors/kyc-dialogs/kyc-invited-successfully-dialog.component').then(m => m.KycInvitedSuccessfullyDialogComponent),
  KycUnderVerificationDialogComponent: () =>
    import('@app/directors/kyc-dialogs/kyc-under-verification-dialog.component').then(m => m.KycUnderVerificationDialogComponent),
} satisfies Record<string, Load>;

export type ModalKey = keyof typeof MODALS;

type InputValue<I> = I extends InputSignal<infer V> ? V : never;
type InputsOf<M> =
  M extends Modal<infer T> ? { [I in keyof T as [InputValue<T[I]>] extends [never] ? never : I]?: InputValue<T[I]> } : never;
/** The arguments for opening a modal, with only those inputs that the modal has. */
export type ModalArguments = {
  [K in ModalKey]: [key: K, inputs?: InputsOf<(typeof MODALS)[K]>, look?: ModalLook, more?: ModalOverrides];
}[ModalKey];

export type DialogKey = keyof typeof DIALOGS;
