import { NgModule } from '@angular/core';
import { type Route, RouterModule, type Routes } from '@angular/router';
import { LandingPagePageModule } from '@app/auth/landing-page/landing-page.module';
import { NoInternetPageModule } from '@app/common/no-internet/no-internet.module';
import { routingURL } from '@app/services/routing-navigation.modal';
import { page, wholeAddress } from '@app/core/page-route';
import { QuietPreloading } from '@app/core/quiet-preloading';
import {
  AuthGuard,
  CheckBusinessCategoriesGuard,
  CreditRoadGuard,
  HasOrganizationGuard,
  IsPhoneAvailableGuardGuard,
  LoginGuard,
  NoSessionGuard,
  NotServedGuard,
  SettingUpGuard,
  UserOrgListSelection,
} from '@app/auth/guard/guards';

// Who may open a page.
const anyone: [] = [];
const signedOut = [LoginGuard];
const signingIn = [NoSessionGuard];
const settingUp = [SettingUpGuard];
const withPhone = [IsPhoneAvailableGuardGuard];
/** Guests too: they may look around. */
const signedIn = [AuthGuard];
const inTabs = [AuthGuard, UserOrgListSelection];
/** Whoever has a business on the phone. The page reads its record, so guests go to the login. */
const business = [AuthGuard, HasOrganizationGuard];
/** On the way to a credit line in India. */
const creditRoad = [...business, CreditRoadGuard];
const posting = [AuthGuard, CheckBusinessCategoriesGuard];

/** An address that servers or other pages write out, and the page that it means. */
const redirect = (address: string, redirectTo: string): Route => ({ matcher: wholeAddress(address), redirectTo });

/**
 * Every page of the app. A page that is built names its module in its line:
 *   page('LoginPage', anyone, () => import('@app/auth/login/login.module').then(m => m.LoginPageModule)),
 * Where a link may carry an id that the page has no use for, the address ends with ":id?".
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
  // What a loan costs depends on its kind, which is chosen there.
  redirect(routingURL.LoanCalculatorDashboardPage, `/${routingURL.ZgLoanDashboardPage}`),

  // The app itself
  page('NoInternetPage', anyone, async () => NoInternetPageModule), // Loaded from the start: later there is no network for it.

  // Sign-in, onboarding and the account menu. A guard on a step of the sign-in would send its users round in circles.
  page('LandingPagePage', signedOut, async () => LandingPagePageModule), // Most first visits begin here.
  page('LoginPage', signingIn, () => import('@app/auth/login/login.module').then(m => m.LoginPageModule)),
  page('OtpPage', signingIn, () => import('@app/auth/otp/otp.module').then(m => m.OtpPageModule)),
  page('GuestLoginPage', anyone, () => import('@app/auth/guest-login/guest-login.module').then(m => m.GuestLoginPageModule)),
  page('NewUserOnboardingPage', settingUp, () =>
    import('@app/auth/new-user-onboarding/new-user-onboarding.module').then(m => m.NewUserOnboardingPageModule),
  ),
  page('ExistingUsersListPage', settingUp, () =>
    import('@app/auth/existing-users-list/existing-users-list.module').then(m => m.ExistingUsersListPageModule),
  ),
  page('NewUserOrgCreatePage', settingUp, () =>
    import('@app/auth/new-user-org-create/new-user-org-create.module').then(m => m.NewUserOrgCreatePageModule),
  ),
  page('UserOrgSelectionPage', anyone, () =>
    import('@app/auth/user-org-selection/user-org-selection.module').then(m => m.UserOrgSelectionPageModule),
  ),
  page('ProductLinesPage/:profile_id', withPhone, () =>
    import('@app/vemo/organization/product-lines/product-lines.module').then(m => m.ProductLinesPageModule),
  ),
  page('WebAppNavigateModalPage', [NotServedGuard], () =>
    import('@app/common/web-app-navigate-modal/web-app-navigate-modal.module').then(m => m.WebAppNavigateModalPageModule),
  ),
  page('NewOrganizationPage/:organization_id?', anyone, () =>
    import('@app/vemo/organization/new-organization/new-organization.module').then(m => m.NewOrganizationPageModule),
  ),
  page('ChooseLanguagePage', anyone, () =>
    import('@app/vemo/menus/choose-language/choose-language.module').then(m => m.ChooseLanguagePageModule),
  ),
  page('SelectLanguagePage', anyone, () =>
    import('@app/auth/select-language/select-language.module').then(m => m.SelectLanguagePageModule),
  ),
  page('SafetyGuidelinesPage', anyone, () =>
    import('@app/vemo/menus/safety-guidelines/safety-guidelines.module').then(m => m.SafetyGuidelinesPageModule),
  ),
  page('AboutZoltraGlobalPage', anyone, () =>
    import('@app/vemo/menus/about-zoltra-global/about-zoltra-global.module').then(m => m.AboutZoltraGlobalPageModule),
  ),
  page('MenuPage', signedIn, () => import('@app/vemo/menus/menu/menu.module').then(m => m.MenuPageModule)),
  page('CurrencyConvertListPage/:id?', business, () =>
    import('@app/vemo/menus/currency-convert-list/currency-convert-list.module').then(m => m.CurrencyConvertListPageModule),
  ),
  page('RequestFeaturePage', business, () =>
    import('@app/vemo/menus/request-feature/request-feature.module').then(m => m.RequestFeaturePageModule),
  ),
  page('UserInviteListPage', business, () =>
    import('@app/vemo/menus/user-invite-list/user-invite-list.module').then(m => m.UserInviteListPageModule),
  ),

  // Hosted pages and viewers
  page('ServicePartnerPage/:slide_type', anyone, () =>
    import('@app/common/service-partner/service-partner.module').then(m => m.ServicePartnerPageModule),
  ),
  page('ServiceMoreDetailsPage/:page_id', anyone, () =>
    import('@app/common/service-more-details/service-more-details.module').then(m => m.ServiceMoreDetailsPageModule),
  ),
  page('VideoPlayerPage', anyone, () => import('@app/common/video-player/video-player.module').then(m => m.VideoPlayerPageModule)),

  // Home and tabs. The pages of the tabs stand in the shell's own table.
  {
    path: routingURL.TabsPage,
    canActivate: inTabs,
    data: { page: 'TabsPage' },
    loadChildren: () => import('@app/vemo/tabs/tabs.module').then(m => m.TabsPageModule),
  },
  page('LegacyHomePage', signedIn, () => import('@app/vemo/home/home/home.module').then(m => m.HomePageModule)),
  page('NotificationListPage/:id?', business, () =>
    import('@app/vemo/notifications/notification-list/notification-list.module').then(m => m.NotificationListPageModule),
  ),
  page('WhoViewProfilePage/:id?', business, () =>
    import('@app/common/who-view-profile/who-view-profile.module').then(m => m.WhoViewProfilePageModule),
  ),
  page('SearchHistoryPage', signedIn, () =>
    import('@app/vemo/search/search-history/search-history.module').then(m => m.SearchHistoryPageModule),
  ),
  page('SearchListPage/:search', signedIn, () =>
    import('@app/vemo/search/search-list/search-list.module').then(m => m.SearchListPageModule),
  ),

  // Business pages and reports
  page('ProfileDetailPage/:id/:slug?', signedIn, () =>
    import('@app/vemo/profile/profile-detail/profile-detail.module').then(m => m.ProfileDetailPageModule),
  ),
  page('CoverImgEditPage/:id', business, () =>
    import('@app/vemo/profile/cover-img-edit/cover-img-edit.module').then(m => m.CoverImgEditPageModule),
  ),
  page('GalleryPictureListPage', signedIn, () =>
    import('@app/vemo/profile/gallery-picture-list/gallery-picture-list.module').then(m => m.GalleryPictureListPageModule),
  ),
  page('BusinessReportPreviewPage', business),
  page('BusinessReportPage/:id', business),
  page('SubscriptionPage', business),

  // Membership tiers
  page('UpgradeBenefitsPage/:task_key/:id?', business, () =>
    import('@app/vemo/home/upgrade-benefits/upgrade-benefits.module').then(m => m.UpgradeBenefitsPageModule),
  ),
  page('UpgradeSeeYourBenefitsPage/:task_key?', business, () =>
    import('@app/vemo/home/upgrade-see-your-benefits/upgrade-see-your-benefits.module').then(m => m.UpgradeSeeYourBenefitsPageModule),
  ),
  page('UpgradeSilverFaqPage', signedIn, () =>
    import('@app/vemo/home/upgrade-silver-faq/upgrade-silver-faq.module').then(m => m.UpgradeSilverFaqPageModule),
  ),
  page('CreateBusinessFormPage', business, () =>
    import('@app/vemo/home/create-business-form/create-business-form.module').then(m => m.CreateBusinessFormPageModule),
  ),
  page('BusinessCreateUploadImagesPage', business, () =>
    import('@app/vemo/home/business-create-upload-images/business-create-upload-images.module').then(
      m => m.BusinessCreateUploadImagesPageModule,
    ),
  ),

  // Requirements
  page('RequirementDetailPage/:id', signedIn, () =>
    import('@app/vemo/requirements/requirement-detail/requirement-detail.module').then(m => m.RequirementDetailPageModule),
  ),
  page('RequirementsCreatePage', posting, () =>
    import('@app/vemo/requirements/requirements-create/requirements-create.module').then(m => m.RequirementsCreatePageModule),
  ),
  page('InvitePage/:id/:type', business, () => import('@app/vemo/invite-page/invite-page.module').then(m => m.InvitePagePageModule)),
  page('InviteViewMoreListPage/:id/:type', business, () =>
    import('@app/vemo/requirements/invite-view-more-list/invite-view-more-list.module').then(m => m.InviteViewMoreListPageModule),
  ),
  page('InviteViewMoreListRfqPage/:id/:type', business, () =>
    import('@app/vemo/requirements/invite-view-more-list-rfq/invite-view-more-list-rfq.module').then(
      m => m.InviteViewMoreListRfqPageModule,
    ),
  ),
  page('ImporterDemandsListPage', signedIn, () =>
    import('@app/vemo/requirements/importer-demands-list/importer-demands-list.module').then(m => m.ImporterDemandsListPageModule),
  ),

  // Enquiries and proposals
  page('MyRequirementsDetailPage/:id', business, () =>
    import('@app/vemo/requirements/my-requirements-detail/my-requirements-detail.module').then(m => m.MyRequirementsDetailPageModule),
  ),
  page('MyRequirementEnquiryPage/:id', business, () =>
    import('@app/vemo/requirements/my-requirement-enquiry/my-requirement-enquiry.module').then(m => m.MyRequirementEnquiryPageModule),
  ),
  page('MyRequirementsListPage/:id?', business, () =>
    import('@app/vemo/requirements/my-requirements-list/my-requirements-list.module').then(m => m.MyRequirementsListPageModule),
  ),
  page('MyProposalDetailPage/:id', business, () =>
    import('@app/vemo/requirements/my-proposal-detail/my-proposal-detail.module').then(m => m.MyProposalDetailPageModule),
  ),
  page('MyProposalsViewPage/:id', business, () =>
    import('@app/vemo/requirements/my-proposals-view/my-proposals-view.module').then(m => m.MyProposalsViewPageModule),
  ),
  page('MyProposalListPage/:id?', business, () =>
    import('@app/vemo/requirements/my-proposal-list/my-proposal-list.module').then(m => m.MyProposalListPageModule),
  ),
  page('MyEnquiryViewPage/:id', business, () =>
    import('@app/vemo/requirements/my-enquiry-view/my-enquiry-view.module').then(m => m.MyEnquiryViewPageModule),
  ),
  page('MyEnquiryProductsListPage', business, () =>
    import('@app/vemo/requirements/my-enquiry-products-list/my-enquiry-products-list.module').then(m => m.MyEnquiryProductsListPageModule),
  ),
  page('MyEnquiryProductDetailPage/:id', business, () =>
    import('@app/vemo/requirements/my-enquiry-product-detail/my-enquiry-product-detail.module').then(
      m => m.MyEnquiryProductDetailPageModule,
    ),
  ),
  page('MyProductEnquiryViewPage/:id', business, () =>
    import('@app/vemo/requirements/my-product-enquiry-view/my-product-enquiry-view.module').then(m => m.MyProductEnquiryViewPageModule),
  ),
  page('EnquiryReceivedProductsListPage', business, () =>
    import('@app/vemo/requirements/enquiry-received-products-list/enquiry-received-products-list.module').then(
      m => m.EnquiryReceivedProductsListPageModule,
    ),
  ),
  page('SendProposalCreatePage', business, () =>
    import('@app/vemo/requirements/send-proposal-create/send-proposal-create.module').then(m => m.SendProposalCreatePageModule),
  ),

  // Products
  page('ProductListPagePage', signedIn, () =>
    import('@app/vemo/products/product-list-page/product-list-page.module').then(m => m.ProductListPagePageModule),
  ),
  page('TopBuyProductsPage/:type', signedIn, () =>
    import('@app/vemo/products/top-buy-products/top-buy-products.module').then(m => m.TopBuyProductsPageModule),
  ),
  page('AddProductPage', posting, () => import('@app/vemo/products/add-product/add-product.module').then(m => m.AddProductPageModule)),
  page('MyProductDetailPage/:id', signedIn, () =>
    import('@app/vemo/products/my-product-detail/my-product-detail.module').then(m => m.MyProductDetailPageModule),
  ),
  page('ProductDetailPage/:id', signedIn, () =>
    import('@app/vemo/products/product-detail/product-detail.module').then(m => m.ProductDetailPageModule),
  ),
  page('ProductCategoryListPage', signedIn, () =>
    import('@app/vemo/products/product-category-list/product-category-list.module').then(m => m.ProductCategoryListPageModule),
  ),
  page('ProductByCategoryPage/:id', signedIn, () =>
    import('@app/vemo/products/product-by-category/product-by-category.module').then(m => m.ProductByCategoryPageModule),
  ),
  page('ProductCollectionListPage/:id', signedIn, () =>
    import('@app/vemo/products/product-collection-list/product-collection-list.module').then(m => m.ProductCollectionListPageModule),
  ),
  page('CollectionListPage/:id/:name/:org_id', signedIn, () =>
    import('@app/vemo/products/collection-list/collection-list.module').then(m => m.CollectionListPageModule),
  ),
  page('RelatedBusinessListPage/:id/related-business/:type', signedIn, () =>
    import('@app/vemo/products/related-business-list/related-business-list.module').then(m => m.RelatedBusinessListPageModule),
  ),
  page('RelatedRequirementsListPage/:id', signedIn, () =>
    import('@app/vemo/products/related-requirements-list/related-requirements-list.module').then(m => m.RelatedRequirementsListPageModule),
  ),

  // Network and chat
  page('ManageMyNetworkPage', business, () =>
    import('@app/vemo/network/manage-my-network/manage-my-network.module').then(m => m.ManageMyNetworkPageModule),
  ),
  page('ConnectionsListPage/:id', business, () =>
    import('@app/vemo/connections/connections-list/connections-list.module').then(m => m.ConnectionsListPageModule),
  ),
  page('ChatListPage/:id?', business, () => import('@app/vemo/chat/chat-list/chat-list.module').then(m => m.ChatListPageModule)),
  page('ChatDetailPage/:id', business, () => import('@app/vemo/chat/chat-detail/chat-detail.module').then(m => m.ChatDetailPageModule)),

  // Feed
  page('CreatePostPage', business, () => import('@app/vemo/post/create-post/create-post.module').then(m => m.CreatePostPageModule)),
  page('PostDetailPage/:id', signedIn, () => import('@app/vemo/post/post-detail/post-detail.module').then(m => m.PostDetailPageModule)),
  page('CommentListPage/:id', signedIn, () => import('@app/vemo/post/comment-list/comment-list.module').then(m => m.CommentListPageModule)),
  page('LikesListPage/:id', signedIn, () => import('@app/vemo/post/likes-list/likes-list.module').then(m => m.LikesListPageModule)),

  // Profile editor and verification
  page('EditProfilePage/:snOrgId/:orgId', business, () =>
    import('@app/vemo/profile/edit-profile/edit-profile.module').then(m => m.EditProfilePageModule),
  ),
  page('ProfileVerificationPage/:id?', business, () =>
    import('@app/vemo/profile/profile-verification/profile-verification.module').then(m => m.ProfileVerificationPageModule),
  ),
  page('PaymentAssuredPage', business, () =>
    import('@app/vemo/profile/payment-assured/payment-assured.module').then(m => m.PaymentAssuredPageModule),
  ),
  page('PaymentAssuredDetailPage', business, () =>
    import('@app/vemo/profile/payment-assured-detail/payment-assured-detail.module').then(m => m.PaymentAssuredDetailPageModule),
  ),
  page('PgOverviewStepsPage', business, () =>
    import('@app/zoltra-payment-guarantee/pg-overview-steps/pg-overview-steps.module').then(m => m.PgOverviewStepsPageModule),
  ),
  page('UserKycInformationPage', business, () =>
    import('@app/zoltra-payment-guarantee/user-kyc-information/user-kyc-information.module').then(m => m.UserKycInformationPageModule),
  ),
  page('KycNotesPage', business, () => import('@app/zoltra-payment-guarantee/kyc-notes/kyc-notes.module').then(m => m.KycNotesPageModule)),

  // Orders
  page('OmsBusinessListPage', business, () =>
    import('@app/zoltra-oms/oms-business-list/oms-business-list.module').then(m => m.OmsBusinessListPageModule),
  ),
  page('OmsMyOrderListPage', business, () =>
    import('@app/zoltra-oms/oms-my-order-list/oms-my-order-list.module').then(m => m.OmsMyOrderListPageModule),
  ),
  page('OmsMyPurchaseOrderDetailPage/:id', business, () =>
    import('@app/zoltra-oms/oms-my-purchase-order-detail/oms-my-purchase-order-detail.module').then(
      m => m.OmsMyPurchaseOrderDetailPageModule,
    ),
  ),
  page('OmsMySalesOrderDetailPage/:id', business, () =>
    import('@app/zoltra-oms/oms-my-sales-order-detail/oms-my-sales-order-detail.module').then(m => m.OmsMySalesOrderDetailPageModule),
  ),
  page('OmsMyOrderTransactionDetailPage', business, () =>
    import('@app/zoltra-oms/oms-my-order-transaction-detail/oms-my-order-transaction-detail.module').then(
      m => m.OmsMyOrderTransactionDetailPageModule,
    ),
  ),
  page('OmsOrderWithdrawPage/:id?', business, () =>
    import('@app/zoltra-oms/oms-order-withdraw/oms-order-withdraw.module').then(m => m.OmsOrderWithdrawPageModule),
  ),
  page('LogisticsOrderDetailPage/:id/:type', business, () =>
    import('@app/zoltra-oms/logistics-order-detail/logistics-order-detail.module').then(m => m.LogisticsOrderDetailPageModule),
  ),

  // Trade services
  page('FfLandingPage/:id?', signedIn, () => import('@app/vemo/my-services/ff-landing/ff-landing.module').then(m => m.FfLandingPageModule)),
  page('FfListPage', signedIn, () => import('@app/vemo/my-services/ff-list/ff-list.module').then(m => m.FfListPageModule)),
  page('FrieghtForwardingDetailPage/:id', business, () =>
    import('@app/vemo/my-services/frieght-forwarding-detail/frieght-forwarding-detail.module').then(
      m => m.FrieghtForwardingDetailPageModule,
    ),
  ),
  page('BusinessVerificationPage', signedIn, () =>
    import('@app/vemo/my-services/business-verification/business-verification.module').then(m => m.BusinessVerificationPageModule),
  ),
  page('MyServiceDetailPage/:id', business, () =>
    import('@app/vemo/my-services/my-service-detail/my-service-detail.module').then(m => m.MyServiceDetailPageModule),
  ),
  page('MyServiceQuotationPage', business, () =>
    import('@app/vemo/my-services/my-service-quotation/my-service-quotation.module').then(m => m.MyServiceQuotationPageModule),
  ),
  page('MyServiceQuotationListPage/:service_id', business, () =>
    import('@app/vemo/my-services/my-service-quotation-list/my-service-quotation-list.module').then(
      m => m.MyServiceQuotationListPageModule,
    ),
  ),
  page('MyServiceListPage/:id?', business, () =>
    import('@app/vemo/my-services/my-service-list/my-service-list.module').then(m => m.MyServiceListPageModule),
  ),
  page('VendorListPage/:id', business, () =>
    import('@app/vemo/vendor-profile/vendor-list/vendor-list.module').then(m => m.VendorListPageModule),
  ),
  page('ServicesFormPage/:id?', signedIn, () => import('@app/vemo/services-form/services-form.module').then(m => m.ServicesFormPageModule)),

  // Wallet
  page('YourBankAccountDetailPage/:id', business, () =>
    import('@app/vemo/menus/your-bank-account-detail/your-bank-account-detail.module').then(m => m.YourBankAccountDetailPageModule),
  ),
  page('YourWalletPage', business, () => import('@app/zoltra-global-pay/your-wallet/your-wallet.module').then(m => m.YourWalletPageModule)),
  page('UpiWaitingPaymentPage/:id?', business, () =>
    import('@app/zoltra-global-pay/upi-waiting-payment-page/upi-waiting-payment-page.module').then(m => m.UpiWaitingPaymentPagePageModule),
  ),
  page('TransactionFailedPage', business, () =>
    import('@app/zoltra-global-pay/transaction-failed-page/transaction-failed-page.module').then(m => m.TransactionFailedPagePageModule),
  ),
  page('KycVerificationStatusPage', business, () =>
    import('@app/zoltra-global-pay/kyc-verification-status/kyc-verification-status.module').then(m => m.KycVerificationStatusPageModule),
  ),
  page('KycVerificationSuccessPage', business, () =>
    import('@app/zoltra-global-pay/kyc-verification-success/kyc-verification-success.module').then(m => m.KycVerificationSuccessPageModule),
  ),
  page('PhoneNumberConfirmationPage', business, () =>
    import('@app/zoltra-global-pay/phone-number-confirmation/phone-number-confirmation.module').then(
      m => m.PhoneNumberConfirmationPageModule,
    ),
  ),
  page('VanConsentVerifyPage', business, () =>
    import('@app/zoltra-global-pay/van-consent-verify/van-consent-verify.module').then(m => m.VanConsentVerifyPageModule),
  ),
  page('AddAccountPage', business, () => import('@app/zoltra-global-pay/add-account/add-account.module').then(m => m.AddAccountPageModule)),
  page('ZoltraPayExploreSildePage', business, () =>
    import('@app/zoltra-global-pay/zoltra-pay-explore-silde/zoltra-pay-explore-silde.module').then(m => m.ZoltraPayExploreSildePageModule),
  ),
  page('ZoltraPayWorksExplainPage', business, () =>
    import('@app/zoltra-global-pay/zoltra-pay-works-explain/zoltra-pay-works-explain.module').then(m => m.ZoltraPayWorksExplainPageModule),
  ),

  // Money leaving the wallet
  page('MyPaymentRequestListPage', business, () =>
    import('@app/zoltra-global-pay/my-payment-request-list/my-payment-request-list.module').then(m => m.MyPaymentRequestListPageModule),
  ),
  page('BulkPaymentsListPage', business, () =>
    import('@app/zoltra-global-pay/bulk-payments-list/bulk-payments-list.module').then(m => m.BulkPaymentsListPageModule),
  ),
  page('BulkPaymentsDetailsPage', business, () =>
    import('@app/zoltra-global-pay/bulk-payments-details/bulk-payments-details.module').then(m => m.BulkPaymentsDetailsPageModule),
  ),
  page('PayMoneyPaymentDetailsPage/:id', business, () =>
    import('@app/zoltra-global-pay/pay-money-payment-details/pay-money-payment-details.module').then(
      m => m.PayMoneyPaymentDetailsPageModule,
    ),
  ),
  page('PaymentSuccessfullyPage', business, () =>
    import('@app/zoltra-global-pay/payment-successfully/payment-successfully.module').then(m => m.PaymentSuccessfullyPageModule),
  ),
  page('WithdrawnPage', business, () => import('@app/zoltra-global-pay/withdrawn/withdrawn.module').then(m => m.WithdrawnPageModule)),
  page('WithdrawnAmountTransferPage', business, () =>
    import('@app/zoltra-global-pay/withdrawn-amount-transfer/withdrawn-amount-transfer.module').then(
      m => m.WithdrawnAmountTransferPageModule,
    ),
  ),
  // The wallet's tabs come after its other pages, since their frame answers for whatever lies below its address.
  {
    path: routingURL.ZoltraPayTabsPage,
    canActivate: business,
    data: { page: 'ZoltraPayTabsPage' },
    loadChildren: () => import('@app/zoltra-global-pay/zoltra-pay-tabs/zoltra-pay-tabs.module').then(m => m.ZoltraPayTabsPageModule),
  },

  // Trade payables, documents and the partners' modules
  page('PaymentsListPage', business, () =>
    import('@app/vemo/payments/payments-list/payments-list.page').then(m => m.PaymentsListPageModule),
  ),
  page('PaymentLoaderPage', business, () =>
    import('@app/vemo/payments/payment-loader/payment-loader.page').then(m => m.PaymentLoaderPageModule),
  ),
  page('PaymentsConfirmationPage', business, () =>
    import('@app/vemo/payments/payment-confirmation/payment-confirmation.page').then(m => m.PaymentConfirmationPageModule),
  ),
  page('PaymentsPrefillPage', business, () =>
    import('@app/vemo/payments/payment-prefill/payment-prefill.page').then(m => m.PaymentPrefillPageModule),
  ),
  page('PaymentsTransactionListPage', business, () =>
    import('@app/vemo/payments/payments-transaction-list/payments-transaction-list.page').then(m => m.PaymentsTransactionListPageModule),
  ),
  page('PendingTasksPage', business, () =>
    import('@app/vemo/home-v1/pending-tasks/pending-tasks.module').then(m => m.PendingTasksPageModule),
  ),
  page('IDNListPage', business, () => import('@app/vemo/IDN/idn-list/idn-list.module').then(m => m.IDNListPageModule)),
  page('DeliveryNoteListPage/:id?', business, () =>
    import('@app/vemo/delivery-note/delivery-note-list/delivery-note-list.module').then(m => m.DeliveryNoteListPageModule),
  ),
  page('TransactionsPage/:type?', business, () =>
    import('@app/vemo/home-v1/transactions/transactions.page').then(m => m.TransactionsPageModule),
  ),
  page('OrdersListPage/:type/:subtype', business, () =>
    import('@app/vemo/home-v1/orders-list/orders-list.page').then(m => m.OrdersListPageModule),
  ),
  page('DocumentsListPage', business, () =>
    import('@app/vemo/home-v1/documents-list/documents-list.page').then(m => m.DocumentsListPageModule),
  ),
  page('ViewDocumentsPage/:id', business, () =>
    import('@app/vemo/home-v1/view-documents/view-documents.page').then(m => m.ViewDocumentsPageModule),
  ),
  page('ZgIframeLoaderPage', signedIn, () => import('@app/zg-iframe-loader/zg-iframe-loader.module').then(m => m.ZgIframeLoaderPageModule)),
  page('ZoltraGlobalTradesPage/:id?', business, () =>
    import('@app/zoltra-global-trades/zoltra-global-trades.module').then(m => m.ZoltraGlobalTradesPageModule),
  ),
  page('ZoltraGlobalNewsPage/:id?', signedIn, () =>
    import('@app/zoltra-global-news/zoltra-global-news.module').then(m => m.ZoltraGlobalNewsPageModule),
  ),

  // Payment guarantee
  page('PaymentGuaranteeLandingPage', creditRoad, () =>
    import('@app/zoltra-payment-guarantee/payment-guarantee-landing/payment-guarantee-landing.page').then(
      m => m.PaymentGuaranteeLandingPageModule,
    ),
  ),
  page('PgLandingPage/:id?', business, () =>
    import('@app/zoltra-payment-guarantee/pg-landing/pg-landing.page').then(m => m.PgLandingPageModule),
  ),
  page('PgSimpleStepsPage', creditRoad, () =>
    import('@app/zoltra-payment-guarantee/pg-simple-steps/pg-simple-steps.page').then(m => m.PgSimpleStepsPageModule),
  ),
  page('PgLimitPage', creditRoad, () => import('@app/zoltra-payment-guarantee/pg-limit/pg-limit.page').then(m => m.PgLimitPageModule)),
  page('PgDashboardPage', creditRoad, () =>
    import('@app/zoltra-payment-guarantee/pg-dashboard/pg-dashboard.page').then(m => m.PgDashboardPageModule),
  ),
  page('PgBadgeStepsListPage', business, () =>
    import('@app/zoltra-payment-guarantee/pg-badge-steps-list/pg-badge-steps-list.page').then(m => m.PgBadgeStepsListPageModule),
  ),
  page('PgDocumentENachBenefitsPage/:id?', creditRoad, () =>
    import('@app/zoltra-payment-guarantee/pg-document-e-nach-benefits/pg-document-e-nach-benefits.page').then(
      m => m.PgDocumentENachBenefitsPageModule,
    ),
  ),
  page('PgDocumentSubmittedSucessfullyPage', business, () =>
    import('@app/zoltra-payment-guarantee/pg-document-submitted-sucessfully/pg-document-submitted-sucessfully.page').then(
      m => m.PgDocumentSubmittedSucessfullyPageModule,
    ),
  ),
  page('PgLoanDetailPage', business, () =>
    import('@app/zoltra-payment-guarantee/pg-loan-detail/pg-loan-detail.page').then(m => m.PgLoanDetailPageModule),
  ),
  page('PgPayLoanStepsGuidenessPage', business, () =>
    import('@app/zoltra-payment-guarantee/pg-pay-loan-steps-guideness/pg-pay-loan-steps-guideness.page').then(
      m => m.PgPayLoanStepsGuidenessPageModule,
    ),
  ),
  page('PgProcessingYourApplicationPage', creditRoad, () =>
    import('@app/zoltra-payment-guarantee/pg-processing-your-application/pg-processing-your-application.page').then(
      m => m.PgProcessingYourApplicationPageModule,
    ),
  ),
  // What became of the application is known there, and the refusal opens only if there is one.
  page('PgApplicationRejectPage', creditRoad, () =>
    import('@app/zoltra-payment-guarantee/pg-processing-your-application/pg-processing-your-application.page').then(
      m => m.PgProcessingYourApplicationPageModule,
    ),
  ),
  page('RejectionPage', business, () => import('@app/zoltra-payment-guarantee/rejection/rejection.page').then(m => m.RejectionPageModule)),
  page('FinancialProofPage/:id?', creditRoad, () =>
    import('@app/zoltra-payment-guarantee/financial-proof/financial-proof.module').then(m => m.FinancialProofPageModule),
  ),
  // The sheet belongs to that page; its own address leads to where it opens.
  page('UploadBankStatementChooseBottomSheetPage', creditRoad, () =>
    import('@app/zoltra-payment-guarantee/financial-proof/financial-proof.module').then(m => m.FinancialProofPageModule),
  ),

  // Trade credit
  page('ZgLoanDashboardPage/:id?', business, () =>
    import('@app/zg-loan/zg-loan-dashboard/zg-loan-dashboard.page').then(m => m.ZgLoanDashboardPageModule),
  ),
  page('LoanCalculatorDashboardPage/:id', business, () =>
    import('@app/zg-loan/loan-calculator-dashboard/loan-calculator-dashboard.page').then(m => m.LoanCalculatorDashboardPageModule),
  ),
  page('LoanFullLimitDetailsPage', business, () =>
    import('@app/zg-loan/loan-full-limit-details/loan-full-limit-details.page').then(m => m.LoanFullLimitDetailsPageModule),
  ),
  page('LoanDetailPage', business, () => import('@app/zg-loan/loan-detail/loan-detail.page').then(m => m.LoanDetailPageModule)),
  page('LoanStatusPage', business, () => import('@app/zg-loan/loan-status/loan-status.page').then(m => m.LoanStatusPageModule)),
  page('PastLoanListPage', business, () => import('@app/zg-loan/past-loan-list/past-loan-list.page').then(m => m.PastLoanListPageModule)),
  page('LoanDocumentCompleteList/:id?', business, () =>
    import('@app/zg-loan/document-complete-list/document-complete-list.page').then(m => m.DocumentCompleteListPageModule),
  ),
  page('LoanRepaymentProceedPayPage', business, () =>
    import('@app/zg-loan/repayment/loan-repayment-proceed-pay.page').then(m => m.LoanRepaymentProceedPayPageModule),
  ),
  page('LoanRepaymentSuccessfullyPage', business, () =>
    import('@app/zg-loan/repayment/loan-repayment-successfully.page').then(m => m.LoanRepaymentSuccessfullyPageModule),
  ),
  page('LoanTransactionFaildDetailPage', business, () =>
    import('@app/zg-loan/loan-transaction-faild-detail/loan-transaction-faild-detail.page').then(
      m => m.LoanTransactionFaildDetailPageModule,
    ),
  ),
  page('LoanTransactionSuccessfullDetailPage', business, () =>
    import('@app/zg-loan/loan-transaction-successfull-detail/loan-transaction-successfull-detail.page').then(
      m => m.LoanTransactionSuccessfullDetailPageModule,
    ),
  ),
  page('TransactionLoanListPage', business, () =>
    import('@app/zg-loan/transaction-loan-list/transaction-loan-list.page').then(m => m.TransactionLoanListPageModule),
  ),
  page('TarvexNavPage', business, () => import('@app/zg-loan/tarvex-nav/tarvex-nav.page').then(m => m.TarvexNavPageModule)),
  page('DigioProcessingPage/:id?', business, () =>
    import('@app/zg-loan/digio-processing/digio-processing.page').then(m => m.DigioProcessingPageModule),
  ),

  // Buy now, pay later
  page('BnplLoanConsentPage', business, () => import('@app/bnpl/loan-consent/loan-consent.page').then(m => m.LoanConsentPageModule)),
  page('BnplLoanDisbursalStatusPage', business, () =>
    import('@app/bnpl/loan-disbursal-status/loan-disbursal-status.page').then(m => m.LoanDisbursalStatusPageModule),
  ),
  page('BnplLoanRepaymentStatusPage', business, () =>
    import('@app/bnpl/loan-repayment-status/loan-repayment-status.page').then(m => m.LoanRepaymentStatusPageModule),
  ),
  page('LoanRepaymentStatusPage', business, () =>
    import('@app/bnpl/loan-repayment-status/loan-repayment-status.page').then(m => m.LoanRepaymentStatusPageModule),
  ),
  page('LoanRepaymentListPage', business, () =>
    import('@app/bnpl/repay-loan-list/repay-loan-list.page').then(m => m.RepayLoanListPageModule),
  ),
  page('LoanRepaymentDetailPage/:id', business, () =>
    import('@app/bnpl/repay-loan-detail/repay-loan-detail.page').then(m => m.RepayLoanDetailPageModule),
  ),

  // Directors and finance requests
  page('MpBusinessTypePage', business, () =>
    import('@app/directors/mp-business-type/mp-business-type.module').then(m => m.MpBusinessTypePageModule),
  ),
  page('DirectorsKycVerificationPage', business, () =>
    import('@app/directors/directors-kyc-verification/directors-kyc-verification.module').then(m => m.DirectorsKycVerificationPageModule),
  ),
  page('SsmDocumentHelpSupportPage', signedIn, () =>
    import('@app/directors/ssm-document-help-support/ssm-document-help-support.page').then(m => m.SsmDocumentHelpSupportPageModule),
  ),
  page('malaysiaRequestLoanForm', business, () =>
    import('@app/finance-requests/loan-requested-form/loan-requested-form.module').then(m => m.LoanRequestedFormPageModule),
  ),
  page('malaysiaRequestedLoanList', business, () =>
    import('@app/finance-requests/loan-requested-list/loan-requested-list.module').then(m => m.LoanRequestedListPageModule),
  ),
  page('loanRequestDetail/:id', business, () =>
    import('@app/finance-requests/loan-request-detail/loan-request-detail.module').then(m => m.LoanRequestDetailPageModule),
  ),
];

@NgModule({
  imports: [
    RouterModule.forRoot(routes, {
      preloadingStrategy: QuietPreloading,
      initialNavigation: 'disabled',
      // Who stays on a form after all finds the same pages before it as ever.
      canceledNavigationResolution: 'computed',
      // A link to a page that doesn't exist leaves the user where they are.
      resolveNavigationPromiseOnError: true,
    }),
  ],
  exports: [RouterModule],
})
export class AppRoutingModule {}
