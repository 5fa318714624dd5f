/** The path of each page. The server stores some of these paths (comment links, tiles, notifications), so they can't change. */
export const routingURL = {
  // The app itself
  NoInternetPage: 'no-internet',

  // Sign-in, onboarding and the account menu
  LandingPagePage: 'landing',
  LoginPage: 'login',
  OtpPage: 'otp',
  GuestLoginPage: 'guest-login',
  NewUserOnboardingPage: 'onboarding',
  ExistingUsersListPage: 'onboarding-organizations',
  NewUserOrgCreatePage: 'organization-create',
  UserOrgSelectionPage: 'organization/select',
  ProductLinesPage: 'product-lines',
  WebAppNavigateModalPage: 'web-app',
  MenuPage: 'menu',
  ChooseLanguagePage: 'choose-language',
  SelectLanguagePage: 'select-language',
  CurrencyConvertListPage: 'currency-converter',
  RequestFeaturePage: 'request-feature',
  UserInviteListPage: 'invited-users',
  NewOrganizationPage: 'new-organization',
  AboutZoltraGlobalPage: 'about',
  SafetyGuidelinesPage: 'safety-guidelines',

  // Hosted pages and viewers
  ServicePartnerPage: 'service-partner',
  ServiceMoreDetailsPage: 'how-it-works',
  VideoPlayerPage: 'video-player',

  // Home and tabs
  TabsPage: 'tabs',
  HomePage: 'tabs/home',
  FeedPage: 'tabs/feed',
  LoanSdkViewerPage: 'tabs/home/loan-sdk',
  LegacyHomePage: 'home-overview',
  NotificationListPage: 'notifications',
  WhoViewProfilePage: 'profile-views',
  SearchHistoryPage: 'search',
  SearchListPage: 'search-results',

  // Business pages and reports
  ProfileDetailPage: 'business',
  CoverImgEditPage: 'cover-images',
  GalleryPictureListPage: 'profile-detail/gallery-picture-list',
  BusinessReportPage: 'view/business/report',
  BusinessReportPreviewPage: 'view/business/report/preview',
  SubscriptionPage: 'subscription',

  // Membership tiers
  UpgradeBenefitsPage: 'upgrade-silver-benefits',
  UpgradeSeeYourBenefitsPage: 'upgrade-see-benefits',
  UpgradeSilverFaqPage: 'upgrade-faq',
  CreateBusinessFormPage: 'upgrade-business-details',
  BusinessCreateUploadImagesPage: 'upgrade-photos',

  // Requirements
  RequirementsListPage: 'tabs/requirements',
  RequirementDetailPage: 'requirements/requirement-detail',
  RequirementsCreatePage: 'requirements/create',
  InvitePage: 'requirements/invite',
  InviteViewMoreListPage: 'requirements/invite-more',
  InviteViewMoreListRfqPage: 'requirements/related',
  ImporterDemandsListPage: 'importer-demands',

  // Enquiries and proposals
  MyRequirementsListPage: 'my-requirements',
  MyRequirementsDetailPage: 'my-requirements/detail',
  MyRequirementEnquiryPage: 'my-requirements/enquiries',
  MyProposalListPage: 'my-proposals',
  MyProposalDetailPage: 'my-proposals/detail',
  MyProposalsViewPage: 'my-proposals/view',
  MyEnquiryViewPage: 'my-enquiries/view',
  MyEnquiryProductsListPage: 'my-enquiries/products',
  MyEnquiryProductDetailPage: 'my-enquiries/product-detail',
  MyProductEnquiryViewPage: 'my-enquiries/product-view',
  EnquiryReceivedProductsListPage: 'enquiries-received',
  SendProposalCreatePage: 'send-proposal',

  // Products
  ProductsListTabPage: 'tabs/products',
  ProductListPagePage: 'products-feed',
  TopBuyProductsPage: 'products',
  AddProductPage: 'add-product',
  MyProductDetailPage: 'my-product',
  ProductDetailPage: 'product-detail',
  ProductCategoryListPage: 'product-categories',
  ProductByCategoryPage: 'product-category',
  ProductCollectionListPage: 'product-collections',
  CollectionListPage: 'collection',
  RelatedBusinessListPage: 'product-related',
  RelatedRequirementsListPage: 'product-requirements',

  // Network and chat
  BusinessListPage: 'tabs/business',
  ManageMyNetworkPage: 'my-network',
  ConnectionsListPage: 'connections',
  ChatListPage: 'chats',
  ChatDetailPage: 'chat',

  // Feed
  CreatePostPage: 'create/post',
  PostDetailPage: 'post',
  CommentListPage: 'post-comments',
  LikesListPage: 'post-likes',

  // Profile editor and verification
  EditProfilePage: 'edit-profile',
  ProfileVerificationPage: 'profile-verification',
  PaymentAssuredPage: 'payment-assured',
  PaymentAssuredDetailPage: 'payment-assured-details',
  PgOverviewStepsPage: 'kyc-steps',
  UserKycInformationPage: 'kyc-information',
  KycNotesPage: 'kyc-notes',

  // Orders
  OmsBusinessListPage: 'oms/new-order',
  OmsMyOrderListPage: 'oms/my-orders',
  OmsMyPurchaseOrderDetailPage: 'oms/purchase-order',
  OmsMySalesOrderDetailPage: 'oms/sales-order',
  OmsMyOrderTransactionDetailPage: 'oms/my-order-transaction-detail',
  OmsOrderWithdrawPage: 'oms/oms-order-withdraw',
  LogisticsOrderDetailPage: 'oms/logistics-order',

  // Trade services
  SecuredServicesPage: 'tabs/services',
  FfLandingPage: 'ff-landing',
  FfListPage: 'ff-prices',
  FrieghtForwardingDetailPage: 'ff-detail',
  BusinessVerificationPage: 'business-verification',
  MyServiceListPage: 'my-services',
  MyServiceDetailPage: 'my-services/detail',
  MyServiceQuotationPage: 'my-services/quotation',
  MyServiceQuotationListPage: 'my-services/quotations',
  VendorListPage: 'vendor',
  ServicesFormPage: 'services-form',

  // Wallet
  ZoltraPayTabsPage: 'zoltra-pay',
  VirtualAccountDetailPage: 'zoltra-pay/virtual-account/detail',
  TransactionListPage: 'zoltra-pay/transaction',
  BankAccountListPage: 'zoltra-pay/bank-account',
  YourBankAccountDetailPage: 'zoltra-pay/bank-account-detail',
  YourWalletPage: 'zoltra-pay/wallet',
  UpiWaitingPaymentPage: 'zoltra-pay/upi-waiting',
  TransactionFailedPage: 'zoltra-pay/transaction-failed',
  KycVerificationStatusPage: 'zoltra-pay/kyc-status',
  KycVerificationSuccessPage: 'zoltra-pay/kyc-success',
  PhoneNumberConfirmationPage: 'zoltra-pay/phone',
  VanConsentVerifyPage: 'zoltra-pay/consent',
  AddAccountPage: 'zoltra-pay/add-account',
  ZoltraPayExploreSildePage: 'zoltra-pay/explore',
  ZoltraPayWorksExplainPage: 'zoltra-pay/how-it-works',

  // Money leaving the wallet
  MyPaymentRequestListPage: 'zoltra-pay/payment-requests',
  BulkPaymentsListPage: 'zoltra-pay/bulk-payments',
  BulkPaymentsDetailsPage: 'zoltra-pay/bulk-payment',
  PayMoneyPaymentDetailsPage: 'zoltra-pay/pay',
  PaymentSuccessfullyPage: 'zoltra-pay/payment-made',
  WithdrawnPage: 'zoltra-pay/withdraw',
  WithdrawnAmountTransferPage: 'zoltra-pay/withdrawn',

  // Trade payables, documents and the partners' modules
  PaymentsListPage: 'payments',
  PaymentLoaderPage: 'payments/loader',
  PaymentsConfirmationPage: 'payments/confirmation',
  PaymentsPrefillPage: 'payments/prefill',
  PaymentsTransactionListPage: 'payments/transactions',
  PendingTasksPage: 'pending-approvals',
  IDNListPage: 'invoice-debit-notes',
  DeliveryNoteListPage: 'delivery-notes',
  TransactionsPage: 'transactions',
  OrdersListPage: 'transactions',
  DocumentsListPage: 'documents',
  ViewDocumentsPage: 'view-documents',
  ZgIframeLoaderPage: 'partner-page',
  ZoltraGlobalTradesPage: 'zg-trades',
  ZoltraGlobalNewsPage: 'zg-news',

  // Payment guarantee
  PaymentGuaranteeLandingPage: 'pg/start',
  PgLandingPage: 'pg/landing',
  PgSimpleStepsPage: 'pg/apply-steps',
  PgLimitPage: 'pg/limit',
  PgDashboardPage: 'pg/dashboard',
  PgBadgeStepsListPage: 'pg/steps',
  PgDocumentENachBenefitsPage: 'pg/activate',
  PgDocumentSubmittedSucessfullyPage: 'pg-document-submitted-sucessfully',
  PgLoanDetailPage: 'pg/loan',
  PgPayLoanStepsGuidenessPage: 'pg/repay-steps',
  PgProcessingYourApplicationPage: 'pg/processing',
  PgApplicationRejectPage: 'pg/application-rejected',
  RejectionPage: 'pg/rejected',
  FinancialProofPage: 'pg/financial-proof',
  UploadBankStatementChooseBottomSheetPage: 'pg/bank-statement',

  // Trade credit
  ZgLoanDashboardPage: 'zg-loan/dashboard',
  LoanCalculatorDashboardPage: 'zg-loan/calculator',
  LoanFullLimitDetailsPage: 'zg-loan/limit',
  LoanDetailPage: 'zg-loan/detail',
  LoanStatusPage: 'zg-loan/loan-status',
  PastLoanListPage: 'zg-loan/past-loans',
  LoanDocumentCompleteList: 'zg-loan/documents',
  LoanRepaymentProceedPayPage: 'zg-loan/repayment-proceed-pay',
  LoanRepaymentSuccessfullyPage: 'zg-loan/repayment-made',
  LoanTransactionFaildDetailPage: 'zg-loan/transaction-failed',
  LoanTransactionSuccessfullDetailPage: 'zg-loan/transaction-made',
  TransactionLoanListPage: 'zg-loan/transactions',
  TarvexNavPage: 'zg-loan/tarvex',
  DigioProcessingPage: 'digio-processing',

  // Buy now, pay later
  BnplLoanConsentPage: 'bnpl/consent',
  BnplLoanDisbursalStatusPage: 'bnpl/disbursal-status',
  BnplLoanRepaymentStatusPage: 'bnpl/status',
  LoanRepaymentStatusPage: 'bnpl/repayment-status',
  LoanRepaymentListPage: 'bnpl/repayments',
  LoanRepaymentDetailPage: 'bnpl/repayment',

  // Directors and finance requests
  MpBusinessTypePage: 'business-type',
  DirectorsKycVerificationPage: 'directors-kyc',
  SsmDocumentHelpSupportPage: 'ssm-help',
  malaysiaRequestLoanForm: 'finance-request/form',
  malaysiaRequestedLoanList: 'finance-requests',
  loanRequestDetail: 'finance-request/detail',
} as const;

export type RouteKey = keyof typeof routingURL;
