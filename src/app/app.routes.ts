import type { Route, Routes } from '@angular/router';
import { routingURL } from '@app/services/routing-navigation.modal';
import { page, wholeAddress } from '@app/core/page-route';
import {
  AuthGuard,
  CheckBusinessCategoriesGuard,
  IndianCreditGuard,
  HasOrganizationGuard,
  IsPhoneAvailableGuardGuard,
  LoginGuard,
  NoSessionGuard,
  NotServedGuard,
  SettingUpGuard,
  UserOrgListSelection,
} from '@app/auth/guard/guards';
import { LandingPagePage } from './auth/landing-page/landing-page.page';
import { NoInternetPage } from './common/no-internet/no-internet.page';

// Who may open a page.
const anyone: [] = [];
const signedOut = [LoginGuard];
const signingIn = [NoSessionGuard];
const settingUp = [SettingUpGuard];
const withPhone = [IsPhoneAvailableGuardGuard];
/** Includes guests, who may look around. */
const signedInOrGuest = [AuthGuard];
const inTabs = [AuthGuard, UserOrgListSelection];
/** Users with a business stored on the phone, which these pages read. Guests are sent to the login. */
const business = [AuthGuard, HasOrganizationGuard];
/** Pages on the way to a credit line in India. */
const creditLinePage = [...business, IndianCreditGuard];
const posting = [AuthGuard, CheckBusinessCategoriesGuard];

/** Redirects an address that servers or other pages use to the page that it means. */
const redirect = (address: string, redirectTo: string): Route => ({ matcher: wholeAddress(address), redirectTo });

/** The same page for the buyer and the seller. */
const orderDetail = () => import('@app/zoltra-oms/order-detail/order-detail.page').then(m => m.OrderDetailPage);

/** The same page for the report of any business and for the sample report about the user's own. */
const businessReport = () => import('@app/vemo/business/business-report/business-report.page').then(m => m.BusinessReportPage);

/**
 * The pages of the app, except those inside tabs, each with its class:
 *   page('LoginPage', anyone, () => import('@app/auth/login/login.page').then(m => m.LoginPage)),
 * If a link may contain an id that the page doesn't need, the address ends with ":id?".
 */
export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: routingURL.LandingPagePage },
  redirect('tabs/profile', `/${routingURL.MenuPage}`),
  redirect('profile/detail/:id', `/${routingURL.ProfileDetailPage}/:id`),
  redirect('order-detail/:id', `/${routingURL.OmsMyPurchaseOrderDetailPage}/:id`),
  redirect('order-placed/:id?', `/${routingURL.OmsMyOrderListPage}?side=placed`),
  redirect('order-received/:id?', `/${routingURL.OmsMyOrderListPage}?side=received`),
  redirect('zoltra-pay/virtual-account-detail', routingURL.VirtualAccountDetailPage),
  redirect('transaction-list', routingURL.TransactionListPage),
  // The cost of a loan depends on its type, which the user chooses there.
  redirect(routingURL.LoanCalculatorDashboardPage, `/${routingURL.ZgLoanDashboardPage}`),

  // The app itself
  page('NoInternetPage', anyone, async () => NoInternetPage), // Bundled with the app, because it can't be loaded without a network.

  // Sign-in, onboarding and the account menu
  page('LandingPagePage', signedOut, async () => LandingPagePage), // Bundled with the app, because most first visits begin here.
  page('LoginPage', signingIn, () => import('@app/auth/login/login.page').then(m => m.LoginPage)),
  page('OtpPage', signingIn, () => import('@app/auth/otp/otp.page').then(m => m.OtpPage)),
  page('GuestLoginPage', anyone, () => import('@app/auth/guest-login/guest-login.page').then(m => m.GuestLoginPage)),
  page('NewUserOnboardingPage', settingUp, () =>
    import('@app/auth/new-user-onboarding/new-user-onboarding.page').then(m => m.NewUserOnboardingPage),
  ),
  page('ExistingUsersListPage', settingUp, () =>
    import('@app/auth/existing-users-list/existing-users-list.page').then(m => m.ExistingUsersListPage),
  ),
  page('NewUserOrgCreatePage', settingUp, () =>
    import('@app/auth/new-user-org-create/new-user-org-create.page').then(m => m.NewUserOrgCreatePage),
  ),
  page('UserOrgSelectionPage', anyone, () =>
    import('@app/auth/user-org-selection/user-org-selection.page').then(m => m.UserOrgSelectionPage),
  ),
  page('ProductLinesPage/:profile_id', withPhone, () =>
    import('@app/vemo/organization/product-lines/product-lines.page').then(m => m.ProductLinesPage),
  ),
  page('WebAppNavigateModalPage', [NotServedGuard], () =>
    import('@app/common/web-app-navigate-modal/web-app-navigate-modal.page').then(m => m.WebAppNavigateModalPage),
  ),
  page('NewOrganizationPage/:organization_id?', anyone, () =>
    import('@app/vemo/organization/new-organization/new-organization.page').then(m => m.NewOrganizationPage),
  ),
  page('ChooseLanguagePage', anyone, () => import('@app/vemo/menus/choose-language/choose-language.page').then(m => m.ChooseLanguagePage)),
  page('SelectLanguagePage', anyone, () => import('@app/auth/select-language/select-language.page').then(m => m.SelectLanguagePage)),
  page('SafetyGuidelinesPage', anyone, () =>
    import('@app/vemo/menus/safety-guidelines/safety-guidelines.page').then(m => m.SafetyGuidelinesPage),
  ),
  page('AboutZoltraGlobalPage', anyone, () =>
    import('@app/vemo/menus/about-zoltra-global/about-zoltra-global.page').then(m => m.AboutZoltraGlobalPage),
  ),
  page('MenuPage', signedInOrGuest, () => import('@app/vemo/menus/menu/menu.page').then(m => m.MenuPage)),
  page('CurrencyConvertListPage/:id?', business, () =>
    import('@app/vemo/menus/currency-convert-list/currency-convert-list.page').then(m => m.CurrencyConvertListPage),
  ),
  page('RequestFeaturePage', business, () =>
    import('@app/vemo/menus/request-feature/request-feature.page').then(m => m.RequestFeaturePage),
  ),
  page('UserInviteListPage', business, () =>
    import('@app/vemo/menus/user-invite-list/user-invite-list.page').then(m => m.UserInviteListPage),
  ),

  // Hosted pages and viewers
  page('ServicePartnerPage/:slide_type', anyone, () =>
    import('@app/common/service-partner/service-partner.page').then(m => m.ServicePartnerPage),
  ),
  page('ServiceMoreDetailsPage/:page_id', anyone, () =>
    import('@app/common/service-more-details/service-more-details.page').then(m => m.ServiceMoreDetailsPage),
  ),
  page('VideoPlayerPage', anyone, () => import('@app/common/video-player/video-player.page').then(m => m.VideoPlayerPage)),

  // Home and tabs. The pages of the tabs are in a route table of their own.
  {
    path: routingURL.TabsPage,
    canActivate: inTabs,
    data: { page: 'TabsPage' },
    loadChildren: () => import('@app/vemo/tabs/tabs.routes').then(m => m.tabRoutes),
  },
  page('LegacyHomePage', signedInOrGuest, () => import('@app/vemo/home/home/home.page').then(m => m.HomePage)),
  page('NotificationListPage/:id?', business, () =>
    import('@app/vemo/notifications/notification-list/notification-list.page').then(m => m.NotificationListPage),
  ),
  page('WhoViewProfilePage/:id?', business, () =>
    import('@app/common/who-view-profile/who-view-profile.page').then(m => m.WhoViewProfilePage),
  ),
  page('SearchHistoryPage', signedInOrGuest, () =>
    import('@app/vemo/search/search-history/search-history.page').then(m => m.SearchHistoryPage),
  ),
  page('SearchListPage/:search', signedInOrGuest, () =>
    import('@app/vemo/search/search-list/search-list.page').then(m => m.SearchListPage),
  ),

  // Business pages and reports
  page('ProfileDetailPage/:id/:slug?', signedInOrGuest, () =>
    import('@app/vemo/profile/profile-detail/profile-detail.page').then(m => m.ProfileDetailPage),
  ),
  page('CoverImgEditPage/:id', business, () =>
    import('@app/vemo/profile/cover-img-edit/cover-img-edit.page').then(m => m.CoverImgEditPage),
  ),
  page('GalleryPictureListPage', signedInOrGuest, () =>
    import('@app/vemo/profile/gallery-picture-list/gallery-picture-list.page').then(m => m.GalleryPictureListPage),
  ),
  page('BusinessReportPreviewPage', business, businessReport),
  page('BusinessReportPage/:id', business, businessReport),
  page('SubscriptionPage', business, () =>
    import('@app/vemo/home/upgrade-silver-modal/upgrade-silver-modal.page').then(m => m.UpgradeSilverModalPage),
  ),

  // Membership tiers
  page('UpgradeBenefitsPage/:task_key/:id?', business, () =>
    import('@app/vemo/home/upgrade-benefits/upgrade-benefits.page').then(m => m.UpgradeBenefitsPage),
  ),
  page('UpgradeSeeYourBenefitsPage/:task_key?', business, () =>
    import('@app/vemo/home/upgrade-see-your-benefits/upgrade-see-your-benefits.page').then(m => m.UpgradeSeeYourBenefitsPage),
  ),
  page('UpgradeSilverFaqPage', signedInOrGuest, () =>
    import('@app/vemo/home/upgrade-silver-faq/upgrade-silver-faq.page').then(m => m.UpgradeSilverFaqPage),
  ),
  page('CreateBusinessFormPage', business, () =>
    import('@app/vemo/home/create-business-form/create-business-form.page').then(m => m.CreateBusinessFormPage),
  ),
  page('BusinessCreateUploadImagesPage', business, () =>
    import('@app/vemo/home/business-create-upload-images/business-create-upload-images.page').then(m => m.BusinessCreateUploadImagesPage),
  ),

  // Requirements
  page('RequirementDetailPage/:id', signedInOrGuest, () =>
    import('@app/vemo/requirements/requirement-detail/requirement-detail.page').then(m => m.RequirementDetailPage),
  ),
  page('RequirementsCreatePage', posting, () =>
    import('@app/vemo/requirements/requirements-create/requirements-create.page').then(m => m.RequirementsCreatePage),
  ),
  page('InvitePage/:id/:type', business, () => import('@app/vemo/invite-page/invite-page.page').then(m => m.InvitePagePage)),
  page('InviteViewMoreListPage/:id/:type', business, () =>
    import('@app/vemo/requirements/invite-view-more-list/invite-view-more-list.page').then(m => m.InviteViewMoreListPage),
  ),
  page('InviteViewMoreListRfqPage/:id/:type', business, () =>
    import('@app/vemo/requirements/invite-view-more-list-rfq/invite-view-more-list-rfq.page').then(m => m.InviteViewMoreListRfqPage),
  ),
  page('ImporterDemandsListPage', signedInOrGuest, () =>
    import('@app/vemo/requirements/importer-demands-list/importer-demands-list.page').then(m => m.ImporterDemandsListPage),
  ),

  // Enquiries and proposals
  page('MyRequirementsDetailPage/:id', business, () =>
    import('@app/vemo/requirements/my-requirements-detail/my-requirements-detail.page').then(m => m.MyRequirementsDetailPage),
  ),
  page('MyRequirementEnquiryPage/:id', business, () =>
    import('@app/vemo/requirements/my-requirement-enquiry/my-requirement-enquiry.page').then(m => m.MyRequirementEnquiryPage),
  ),
  page('MyRequirementsListPage/:id?', business, () =>
    import('@app/vemo/requirements/my-requirements-list/my-requirements-list.page').then(m => m.MyRequirementsListPage),
  ),
  page('MyProposalDetailPage/:id', business, () =>
    import('@app/vemo/requirements/my-proposal-detail/my-proposal-detail.page').then(m => m.MyProposalDetailPage),
  ),
  page('MyProposalsViewPage/:id', business, () =>
    import('@app/vemo/requirements/my-proposals-view/my-proposals-view.page').then(m => m.MyProposalsViewPage),
  ),
  page('MyProposalListPage/:id?', business, () =>
    import('@app/vemo/requirements/my-proposal-list/my-proposal-list.page').then(m => m.MyProposalListPage),
  ),
  page('MyEnquiryViewPage/:id', business, () =>
    import('@app/vemo/requirements/my-enquiry-view/my-enquiry-view.page').then(m => m.MyEnquiryViewPage),
  ),
  page('MyEnquiryProductsListPage', business, () =>
    import('@app/vemo/requirements/my-enquiry-products-list/my-enquiry-products-list.page').then(m => m.MyEnquiryProductsListPage),
  ),
  page('MyEnquiryProductDetailPage/:id', business, () =>
    import('@app/vemo/requirements/my-enquiry-product-detail/my-enquiry-product-detail.page').then(m => m.MyEnquiryProductDetailPage),
  ),
  page('MyProductEnquiryViewPage/:id', business, () =>
    import('@app/vemo/requirements/my-product-enquiry-view/my-product-enquiry-view.page').then(m => m.MyProductEnquiryViewPage),
  ),
  page('EnquiryReceivedProductsListPage', business, () =>
    import('@app/vemo/requirements/enquiry-received-products-list/enquiry-received-products-list.page').then(
      m => m.EnquiryReceivedProductsListPage,
    ),
  ),
  page('SendProposalCreatePage', business, () =>
    import('@app/vemo/requirements/send-proposal-create/send-proposal-create.page').then(m => m.SendProposalCreatePage),
  ),

  // Products
  page('ProductListPagePage', signedInOrGuest, () =>
    import('@app/vemo/products/product-list-page/product-list-page.page').then(m => m.ProductListPagePage),
  ),
  page('TopBuyProductsPage/:type', signedInOrGuest, () =>
    import('@app/vemo/products/top-buy-products/top-buy-products.page').then(m => m.TopBuyProductsPage),
  ),
  page('AddProductPage', posting, () => import('@app/vemo/products/add-product/add-product.page').then(m => m.AddProductPage)),
  page('MyProductDetailPage/:id', signedInOrGuest, () =>
    import('@app/vemo/products/my-product-detail/my-product-detail.page').then(m => m.MyProductDetailPage),
  ),
  page('ProductDetailPage/:id', signedInOrGuest, () =>
    import('@app/vemo/products/product-detail/product-detail.page').then(m => m.ProductDetailPage),
  ),
  page('ProductCategoryListPage', signedInOrGuest, () =>
    import('@app/vemo/products/product-category-list/product-category-list.page').then(m => m.ProductCategoryListPage),
  ),
  page('ProductByCategoryPage/:id', signedInOrGuest, () =>
    import('@app/vemo/products/product-by-category/product-by-category.page').then(m => m.ProductByCategoryPage),
  ),
  page('ProductCollectionListPage/:id', signedInOrGuest, () =>
    import('@app/vemo/products/product-collection-list/product-collection-list.page').then(m => m.ProductCollectionListPage),
  ),
  page('CollectionListPage/:id/:name/:org_id', signedInOrGuest, () =>
    import('@app/vemo/products/collection-list/collection-list.page').then(m => m.CollectionListPage),
  ),
  page('RelatedBusinessListPage/:id/related-business/:type', signedInOrGuest, () =>
    import('@app/vemo/products/related-business-list/related-business-list.page').then(m => m.RelatedBusinessListPage),
  ),
  page('RelatedRequirementsListPage/:id', signedInOrGuest, () =>
    import('@app/vemo/products/related-requirements-list/related-requirements-list.page').then(m => m.RelatedRequirementsListPage),
  ),

  // Network and chat
  page('ManageMyNetworkPage', business, () =>
    import('@app/vemo/network/manage-my-network/manage-my-network.page').then(m => m.ManageMyNetworkPage),
  ),
  page('ConnectionsListPage/:id', business, () =>
    import('@app/vemo/connections/connections-list/connections-list.page').then(m => m.ConnectionsListPage),
  ),
  page('ChatListPage/:id?', business, () => import('@app/vemo/chat/chat-list/chat-list.page').then(m => m.ChatListPage)),
  page('ChatDetailPage/:id', business, () => import('@app/vemo/chat/chat-detail/chat-detail.page').then(m => m.ChatDetailPage)),

  // Feed
  page('CreatePostPage', business, () => import('@app/vemo/post/create-post/create-post.page').then(m => m.CreatePostPage)),
  page('PostDetailPage/:id', signedInOrGuest, () => import('@app/vemo/post/post-detail/post-detail.page').then(m => m.PostDetailPage)),
  page('CommentListPage/:id', signedInOrGuest, () => import('@app/vemo/post/comment-list/comment-list.page').then(m => m.CommentListPage)),
  page('LikesListPage/:id', signedInOrGuest, () => import('@app/vemo/post/likes-list/likes-list.page').then(m => m.LikesListPage)),

  // Profile editor and verification
  page('EditProfilePage/:snOrgId/:orgId', business, () =>
    import('@app/vemo/profile/edit-profile/edit-profile.page').then(m => m.EditProfilePage),
  ),
  page('ProfileVerificationPage/:id?', business, () =>
    import('@app/vemo/profile/profile-verification/profile-verification.page').then(m => m.ProfileVerificationPage),
  ),
  page('PaymentAssuredPage', business, () =>
    import('@app/vemo/profile/payment-assured/payment-assured.page').then(m => m.PaymentAssuredPage),
  ),
  page('PaymentAssuredDetailPage', business, () =>
    import('@app/vemo/profile/payment-assured-detail/payment-assured-detail.page').then(m => m.PaymentAssuredDetailPage),
  ),
  page('PgOverviewStepsPage', business, () =>
    import('@app/zoltra-payment-guarantee/pg-overview-steps/pg-overview-steps.page').then(m => m.PgOverviewStepsPage),
  ),
  page('UserKycInformationPage', business, () =>
    import('@app/zoltra-payment-guarantee/user-kyc-information/user-kyc-information.page').then(m => m.UserKycInformationPage),
  ),
  page('KycNotesPage', business, () => import('@app/zoltra-payment-guarantee/kyc-notes/kyc-notes.page').then(m => m.KycNotesPage)),

  // Orders
  page('OmsBusinessListPage', business, () =>
    import('@app/zoltra-oms/oms-business-list/oms-business-list.page').then(m => m.OmsBusinessListPage),
  ),
  page('OmsMyOrderListPage', business, () =>
    import('@app/zoltra-oms/oms-my-order-list/oms-my-order-list.page').then(m => m.OmsMyOrderListPage),
  ),
  page('OmsMyPurchaseOrderDetailPage/:id', business, orderDetail),
  page('OmsMySalesOrderDetailPage/:id', business, orderDetail),
  page('OmsMyOrderTransactionDetailPage', business, () =>
    import('@app/zoltra-oms/oms-my-order-transaction-detail/oms-my-order-transaction-detail.page').then(
      m => m.OmsMyOrderTransactionDetailPage,
    ),
  ),
  page('OmsOrderWithdrawPage/:id?', business, () =>
    import('@app/zoltra-oms/oms-order-withdraw/oms-order-withdraw.page').then(m => m.OmsOrderWithdrawPage),
  ),
  page('LogisticsOrderDetailPage/:id/:type', business, () =>
    import('@app/zoltra-oms/logistics-order-detail/logistics-order-detail.page').then(m => m.LogisticsOrderDetailPage),
  ),

  // Trade services
  page('FfLandingPage/:id?', signedInOrGuest, () => import('@app/vemo/my-services/ff-landing/ff-landing.page').then(m => m.FfLandingPage)),
  page('FfListPage', signedInOrGuest, () => import('@app/vemo/my-services/ff-list/ff-list.page').then(m => m.FfListPage)),
  page('FrieghtForwardingDetailPage/:id', business, () =>
    import('@app/vemo/my-services/frieght-forwarding-detail/frieght-forwarding-detail.page').then(m => m.FrieghtForwardingDetailPage),
  ),
  page('BusinessVerificationPage', signedInOrGuest, () =>
    import('@app/vemo/my-services/business-verification/business-verification.page').then(m => m.BusinessVerificationPage),
  ),
  page('MyServiceDetailPage/:id', business, () =>
    import('@app/vemo/my-services/my-service-detail/my-service-detail.page').then(m => m.MyServiceDetailPage),
  ),
  page('MyServiceQuotationPage', business, () =>
    import('@app/vemo/my-services/my-service-quotation/my-service-quotation.page').then(m => m.MyServiceQuotationPage),
  ),
  page('MyServiceQuotationListPage/:service_id', business, () =>
    import('@app/vemo/my-services/my-service-quotation-list/my-service-quotation-list.page').then(m => m.MyServiceQuotationListPage),
  ),
  page('MyServiceListPage/:id?', business, () =>
    import('@app/vemo/my-services/my-service-list/my-service-list.page').then(m => m.MyServiceListPage),
  ),
  page('VendorListPage/:id', business, () => import('@app/vemo/vendor-profile/vendor-list/vendor-list.page').then(m => m.VendorListPage)),
  page('ServicesFormPage/:id?', signedInOrGuest, () => import('@app/vemo/services-form/services-form.page').then(m => m.ServicesFormPage)),

  // Wallet
  page('YourBankAccountDetailPage/:id', business, () =>
    import('@app/vemo/menus/your-bank-account-detail/your-bank-account-detail.page').then(m => m.YourBankAccountDetailPage),
  ),
  page('YourWalletPage', business, () => import('@app/zoltra-global-pay/your-wallet/your-wallet.page').then(m => m.YourWalletPage)),
  page('UpiWaitingPaymentPage/:id?', business, () =>
    import('@app/zoltra-global-pay/upi-waiting-payment-page/upi-waiting-payment-page.page').then(m => m.UpiWaitingPaymentPagePage),
  ),
  page('TransactionFailedPage', business, () =>
    import('@app/zoltra-global-pay/transaction-failed-page/transaction-failed-page.page').then(m => m.TransactionFailedPagePage),
  ),
  page('KycVerificationStatusPage', business, () =>
    import('@app/zoltra-global-pay/kyc-verification-status/kyc-verification-status.page').then(m => m.KycVerificationStatusPage),
  ),
  page('KycVerificationSuccessPage', business, () =>
    import('@app/zoltra-global-pay/kyc-verification-success/kyc-verification-success.page').then(m => m.KycVerificationSuccessPage),
  ),
  page('PhoneNumberConfirmationPage', business, () =>
    import('@app/zoltra-global-pay/phone-number-confirmation/phone-number-confirmation.page').then(m => m.PhoneNumberConfirmationPage),
  ),
  page('VanConsentVerifyPage', business, () =>
    import('@app/zoltra-global-pay/van-consent-verify/van-consent-verify.page').then(m => m.VanConsentVerifyPage),
  ),
  page('AddAccountPage', business, () => import('@app/zoltra-global-pay/add-account/add-account.page').then(m => m.AddAccountPage)),
  page('ZoltraPayExploreSildePage', business, () =>
    import('@app/zoltra-global-pay/zoltra-pay-explore-silde/zoltra-pay-explore-silde.page').then(m => m.ZoltraPayExploreSildePage),
  ),
  page('ZoltraPayWorksExplainPage', business, () =>
    import('@app/zoltra-global-pay/zoltra-pay-works-explain/zoltra-pay-works-explain.page').then(m => m.ZoltraPayWorksExplainPage),
  ),

  // Money leaving the wallet
  page('MyPaymentRequestListPage', business, () =>
    import('@app/zoltra-global-pay/my-payment-request-list/my-payment-request-list.page').then(m => m.MyPaymentRequestListPage),
  ),
  page('BulkPaymentsListPage', business, () =>
    import('@app/zoltra-global-pay/bulk-payments-list/bulk-payments-list.page').then(m => m.BulkPaymentsListPage),
  ),
  page('BulkPaymentsDetailsPage', business, () =>
    import('@app/zoltra-global-pay/bulk-payments-details/bulk-payments-details.page').then(m => m.BulkPaymentsDetailsPage),
  ),
  page('PayMoneyPaymentDetailsPage/:id', business, () =>
    import('@app/zoltra-global-pay/pay-money-payment-details/pay-money-payment-details.page').then(m => m.PayMoneyPaymentDetailsPage),
  ),
  page('PaymentSuccessfullyPage', business, () =>
    import('@app/zoltra-global-pay/payment-successfully/payment-successfully.page').then(m => m.PaymentSuccessfullyPage),
  ),
  page('WithdrawnPage', business, () => import('@app/zoltra-global-pay/withdrawn/withdrawn.page').then(m => m.WithdrawnPage)),
  page('WithdrawnAmountTransferPage', business, () =>
    import('@app/zoltra-global-pay/withdrawn-amount-transfer/withdrawn-amount-transfer.page').then(m => m.WithdrawnAmountTransferPage),
  ),
  // The wallet's tabs come after its other pages, because their route matches every address that begins with its own.
  {
    path: routingURL.ZoltraPayTabsPage,
    canActivate: business,
    data: { page: 'ZoltraPayTabsPage' },
    loadChildren: () => import('@app/zoltra-global-pay/zoltra-pay-tabs/zoltra-pay-tabs.routes').then(m => m.walletTabRoutes),
  },

  // Trade payables, documents and the partners' modules
  page('PaymentsListPage', business, () => import('@app/vemo/payments/payments-list/payments-list.page').then(m => m.PaymentsListPage)),
  page('PaymentLoaderPage', business, () => import('@app/vemo/payments/payment-loader/payment-loader.page').then(m => m.PaymentLoaderPage)),
  page('PaymentsConfirmationPage', business, () =>
    import('@app/vemo/payments/payment-confirmation/payment-confirmation.page').then(m => m.PaymentConfirmationPage),
  ),
  page('PaymentsPrefillPage', business, () =>
    import('@app/vemo/payments/payment-prefill/payment-prefill.page').then(m => m.PaymentPrefillPage),
  ),
  page('PaymentsTransactionListPage', business, () =>
    import('@app/vemo/payments/payments-transaction-list/payments-transaction-list.page').then(m => m.PaymentsTransactionListPage),
  ),
  page('PendingTasksPage', business, () => import('@app/vemo/home-v1/pending-tasks/pending-tasks.page').then(m => m.PendingTasksPage)),
  page('IDNListPage', business, () => import('@app/vemo/IDN/idn-list/idn-list-frame.page').then(m => m.IDNListFramePage)),
  page('DeliveryNoteListPage/:id?', business, () =>
    import('@app/vemo/delivery-note/delivery-note-list/delivery-note-list-frame.page').then(m => m.DeliveryNoteListFramePage),
  ),
  page('TransactionsPage/:type?', business, () => import('@app/vemo/home-v1/transactions/transactions.page').then(m => m.TransactionsPage)),
  page('OrdersListPage/:type/:subtype', business, () =>
    import('@app/vemo/home-v1/orders-list/orders-list.page').then(m => m.OrdersListPage),
  ),
  page('DocumentsListPage', business, () => import('@app/vemo/home-v1/documents-list/documents-list.page').then(m => m.DocumentsListPage)),
  page('ViewDocumentsPage/:id', business, () =>
    import('@app/vemo/home-v1/view-documents/view-documents.page').then(m => m.ViewDocumentsPage),
  ),
  page('ZgIframeLoaderPage', signedInOrGuest, () => import('@app/zg-iframe-loader/zg-iframe-loader.page').then(m => m.ZgIframeLoaderPage)),
  page('ZoltraGlobalTradesPage/:id?', business, () =>
    import('@app/zoltra-global-trades/zoltra-global-trades.page').then(m => m.ZoltraGlobalTradesPage),
  ),
  page('ZoltraGlobalNewsPage/:id?', signedInOrGuest, () =>
    import('@app/zoltra-global-news/zoltra-global-news.page').then(m => m.ZoltraGlobalNewsPage),
  ),

  // Payment guarantee
  page('PaymentGuaranteeLandingPage', creditLinePage, () =>
    import('@app/zoltra-payment-guarantee/payment-guarantee-landing/payment-guarantee-landing.page').then(
      m => m.PaymentGuaranteeLandingPage,
    ),
  ),
  page('PgLandingPage/:id?', business, () => import('@app/zoltra-payment-guarantee/pg-landing/pg-landing.page').then(m => m.PgLandingPage)),
  page('PgSimpleStepsPage', creditLinePage, () =>
    import('@app/zoltra-payment-guarantee/pg-simple-steps/pg-simple-steps.page').then(m => m.PgSimpleStepsPage),
  ),
  page('PgLimitPage', creditLinePage, () => import('@app/zoltra-payment-guarantee/pg-limit/pg-limit.page').then(m => m.PgLimitPage)),
  page('PgDashboardPage', creditLinePage, () =>
    import('@app/zoltra-payment-guarantee/pg-dashboard/pg-dashboard.page').then(m => m.PgDashboardPage),
  ),
  page('PgBadgeStepsListPage', business, () =>
    import('@app/zoltra-payment-guarantee/pg-badge-steps-list/pg-badge-steps-list.page').then(m => m.PgBadgeStepsListPage),
  ),
  page('PgDocumentENachBenefitsPage/:id?', creditLinePage, () =>
    import('@app/zoltra-payment-guarantee/pg-document-e-nach-benefits/pg-document-e-nach-benefits.page').then(
      m => m.PgDocumentENachBenefitsPage,
    ),
  ),
  page('PgDocumentSubmittedSucessfullyPage', business, () =>
    import('@app/zoltra-payment-guarantee/pg-document-submitted-sucessfully/pg-document-submitted-sucessfully.page').then(
      m => m.PgDocumentSubmittedSucessfullyPage,
    ),
  ),
  page('PgLoanDetailPage', business, () =>
    import('@app/zoltra-payment-guarantee/pg-loan-detail/pg-loan-detail.page').then(m => m.PgLoanDetailPage),
  ),
  page('PgPayLoanStepsGuidenessPage', business, () =>
    import('@app/zoltra-payment-guarantee/pg-pay-loan-steps-guideness/pg-pay-loan-steps-guideness.page').then(
      m => m.PgPayLoanStepsGuidenessPage,
    ),
  ),
  page('PgProcessingYourApplicationPage', creditLinePage, () =>
    import('@app/zoltra-payment-guarantee/pg-processing-your-application/pg-processing-your-application.page').then(
      m => m.PgProcessingYourApplicationPage,
    ),
  ),
  // That page knows the result of the application, and shows the rejection only if there is one.
  page('PgApplicationRejectPage', creditLinePage, () =>
    import('@app/zoltra-payment-guarantee/pg-processing-your-application/pg-processing-your-application.page').then(
      m => m.PgProcessingYourApplicationPage,
    ),
  ),
  page('RejectionPage', business, () => import('@app/zoltra-payment-guarantee/rejection/rejection.page').then(m => m.RejectionPage)),
  page('FinancialProofPage/:id?', creditLinePage, () =>
    import('@app/zoltra-payment-guarantee/financial-proof/financial-proof.page').then(m => m.FinancialProofPage),
  ),
  // This sheet opens over that page, so its own address leads there.
  page('UploadBankStatementChooseBottomSheetPage', creditLinePage, () =>
    import('@app/zoltra-payment-guarantee/financial-proof/financial-proof.page').then(m => m.FinancialProofPage),
  ),

  // Trade credit
  page('ZgLoanDashboardPage/:id?', business, () =>
    import('@app/zg-loan/zg-loan-dashboard/zg-loan-dashboard.page').then(m => m.ZgLoanDashboardPage),
  ),
  page('LoanCalculatorDashboardPage/:id', business, () =>
    import('@app/zg-loan/loan-calculator-dashboard/loan-calculator-dashboard.page').then(m => m.LoanCalculatorDashboardPage),
  ),
  page('LoanFullLimitDetailsPage', business, () =>
    import('@app/zg-loan/loan-full-limit-details/loan-full-limit-details.page').then(m => m.LoanFullLimitDetailsPage),
  ),
  page('LoanDetailPage', business, () => import('@app/zg-loan/loan-detail/loan-detail.page').then(m => m.LoanDetailPage)),
  page('LoanStatusPage', business, () => import('@app/zg-loan/loan-status/loan-status.page').then(m => m.LoanStatusPage)),
  page('PastLoanListPage', business, () => import('@app/zg-loan/past-loan-list/past-loan-list.page').then(m => m.PastLoanListPage)),
  page('LoanDocumentCompleteList/:id?', business, () =>
    import('@app/zg-loan/document-complete-list/document-complete-list.page').then(m => m.DocumentCompleteListPage),
  ),
  page('LoanRepaymentProceedPayPage', business, () =>
    import('@app/zg-loan/repayment/loan-repayment-proceed-pay.page').then(m => m.LoanRepaymentProceedPayPage),
  ),
  page('LoanRepaymentSuccessfullyPage', business, () =>
    import('@app/zg-loan/repayment/loan-repayment-successfully.page').then(m => m.LoanRepaymentSuccessfullyPage),
  ),
  page('LoanTransactionFaildDetailPage', business, () =>
    import('@app/zg-loan/loan-transaction-faild-detail/loan-transaction-faild-detail.page').then(m => m.LoanTransactionFaildDetailPage),
  ),
  page('LoanTransactionSuccessfullDetailPage', business, () =>
    import('@app/zg-loan/loan-transaction-successfull-detail/loan-transaction-successfull-detail.page').then(
      m => m.LoanTransactionSuccessfullDetailPage,
    ),
  ),
  page('TransactionLoanListPage', business, () =>
    import('@app/zg-loan/transaction-loan-list/transaction-loan-list.page').then(m => m.TransactionLoanListPage),
  ),
  page('TarvexNavPage', business, () => import('@app/zg-loan/tarvex-nav/tarvex-nav.page').then(m => m.TarvexNavPage)),
  page('DigioProcessingPage/:id?', business, () =>
    import('@app/zg-loan/digio-processing/digio-processing.page').then(m => m.DigioProcessingPage),
  ),

  // Buy now, pay later
  page('BnplLoanConsentPage', business, () => import('@app/bnpl/loan-consent/loan-consent.page').then(m => m.LoanConsentPage)),
  page('BnplLoanDisbursalStatusPage', business, () =>
    import('@app/bnpl/loan-disbursal-status/loan-disbursal-status.page').then(m => m.LoanDisbursalStatusPage),
  ),
  page('BnplLoanRepaymentStatusPage', business, () =>
    import('@app/bnpl/loan-repayment-status/loan-repayment-status.page').then(m => m.LoanRepaymentStatusPage),
  ),
  page('LoanRepaymentStatusPage', business, () =>
    import('@app/bnpl/loan-repayment-status/loan-repayment-status.page').then(m => m.LoanRepaymentStatusPage),
  ),
  page('LoanRepaymentListPage', business, () => import('@app/bnpl/repay-loan-list/repay-loan-list.page').then(m => m.RepayLoanListPage)),
  page('LoanRepaymentDetailPage/:id', business, () =>
    import('@app/bnpl/repay-loan-detail/repay-loan-detail.page').then(m => m.RepayLoanDetailPage),
  ),

  // Directors and finance requests
  page('MpBusinessTypePage', business, () =>
    import('@app/directors/mp-business-type/mp-business-type.page').then(m => m.MpBusinessTypePage),
  ),
  page('DirectorsKycVerificationPage', business, () =>
    import('@app/directors/directors-kyc-verification/directors-kyc-verification.page').then(m => m.DirectorsKycVerificationPage),
  ),
  page('SsmDocumentHelpSupportPage', signedInOrGuest, () =>
    import('@app/directors/ssm-document-help-support/ssm-document-help-support.page').then(m => m.SsmDocumentHelpSupportPage),
  ),
  page('malaysiaRequestLoanForm', business, () =>
    import('@app/finance-requests/loan-requested-form/loan-requested-form.page').then(m => m.LoanRequestedFormPage),
  ),
  page('malaysiaRequestedLoanList', business, () =>
    import('@app/finance-requests/loan-requested-list/loan-requested-list.page').then(m => m.LoanRequestedListPage),
  ),
  page('loanRequestDetail/:id', business, () =>
    import('@app/finance-requests/loan-request-detail/loan-request-detail.page').then(m => m.LoanRequestDetailPage),
  ),
];
