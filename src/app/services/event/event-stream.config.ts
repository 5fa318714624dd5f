/** The user actions that are reported. */
const types = [
  'Accept_order_CTA', 'Accepted_terms_and_conditions', 'Add_bank_account_CTA', 'Add_cover_image', 'Add_director_CTA',
  'Add_new_business_action', 'Add_order_actions', 'Add_order_business', 'Add_order_CTA', 'Add_order_type', 'Add_post_CTA',
  'Add_products_CTA', 'Add_products_next', 'Add_proof', 'Add_requirements_CTA', 'App_language', 'App_language_changed',
  'Business_credibility', 'Business_credibility_action', 'Business_credibility_submit', 'Business_ecard_action',
  'Business_filters_applied', 'Business_filters_removed', 'Business_profile_connect', 'Business_profile_contact',
  'Business_profile_creation_initiation', 'Business_profile_requirement', 'Business_profile_reviews', 'Business_profile_tab',
  'Business_sub_tab', 'Change_category', 'Chat', 'Chat_attachment_type', 'Chat_sent', 'Chat_with_specific_thread', 'Clear_all',
  'Close_requirement', 'Connections', 'Connections_call', 'Connections_connect', 'Connections_contact', 'Connections_email',
  'Contact_zoltra_global_support', 'Copy_requirement', 'Coupon_apply', 'Create_service_request', 'Director_info_confirm_CTA',
  'Document_download', 'Document_selection', 'Edit_profile_CTA', 'Edit_review', 'Email_id_entered', 'Enquiries_received',
  'Enquiry_for_products', 'Expand_list', 'FF_Call_Action', 'FF_check_price', 'FF_enquiry_type', 'FF_price_actions', 'FF_price_inputs',
  'Forex_converter', 'Give_consent', 'Guest_User', 'Help_support_action', 'Home_page_banner', 'Home_page_load', 'Home_page_pane_load',
  'In_form_next', 'In_form_type', 'Initiate_trade_detail', 'Invitations_accept', 'Invitations_decline', 'Invite_requirement',
  'Invite_requirement_profile', 'Know_more_FAQ', 'KYC_banner', 'KYC_user_actions', 'Loan_repayment_choose_payment_method',
  'Loan_repayment_pay_now', 'Loan_repayment_proceed', 'Login_failed', 'Login_initiate', 'Login_success', 'Logistics_accept_CTA',
  'Logistics_block_action_CTA', 'Logistics_close_order', 'Logistics_force_close', 'Logistics_pg_toggle', 'Logistics_reject_CTA',
  'Logistics_report_action', 'Logistics_view_order', 'Logout', 'Manage_my_network', 'Manage_my_network_tab', 'Manage_your_products',
  'My_enquiry_specific', 'My_orders_section', 'My_services_tab', 'Need_help_CTA', 'Notification_Prompt', 'Notifications',
  'Onboarding_action', 'Onboarding_failed_new', 'Onboarding_initiate_new', 'Onboarding_success_new', 'Order_detail_actions',
  'Order_detail_sub_tab', 'Order_filters_applied', 'Order_filters_removed', 'Order_menu_actions', 'Order_placed', 'Order_received',
  'Order_record_payment_confirm', 'Order_record_payment_CTA', 'Order_tab_click', 'Order_transaction_action', 'Order_transaction_details',
  'OTP_Entered', 'OTP_Generated', 'Payment_guarantee_CTA', 'Payments_account_added', 'Payments_add_money', 'Payments_add_money_upi',
  'Payments_add_new_bank', 'Payments_bank', 'Payments_bulk_expand', 'Payments_bulk_pay', 'Payments_bulk_paynow', 'Payments_change_bank',
  'Payments_check_balance', 'Payments_complete_KYC_verification', 'Payments_delete_bank_account', 'Payments_edit_phone_number',
  'Payments_explore_KYC', 'Payments_help', 'Payments_home', 'Payments_KYC_banner', 'Payments_OTP_bulk_pay', 'Payments_OTP_phone',
  'Payments_OTP_single_pay', 'Payments_OTP_withdraw', 'Payments_pay_decline', 'Payments_postpay_single_home',
  'Payments_resend_OTP_bulk_pay', 'Payments_resend_OTP_phone', 'Payments_resend_OTP_single_pay', 'Payments_resend_OTP_withdraw',
  'Payments_single_offline', 'Payments_single_pay', 'Payments_skipped_KYC', 'Payments_transaction', 'Payments_transaction_detail',
  'Payments_user_actions', 'Payments_verify_bank', 'Payments_verify_phone', 'Payments_verify_upi', 'Payments_wallet_refresh',
  'Payments_withdraw_money', 'Payments_withdraw_proceed', 'Payments_withdraw_success', 'Personal_account_manager_connect_CTA',
  'PG_actions', 'PG_Apply_CTA', 'PG_lets_start_CTA', 'PG_Nach_proceed', 'PG_order_toggle', 'PG_Submit_CTA', 'PG_tab_click', 'PG_type',
  'Pop_up_action', 'Post_comment', 'Post_product_CTA', 'Post_proposal', 'Post_requirement_CTA', 'Post_review', 'Post_share', 'Posts_like',
  'Posts_unlike', 'Product_enquiry_specific', 'Profile_PA_submit', 'Profile_payment_assured_CTA', 'Proof_upload', 'Proposal_and_enquiry',
  'Quote_view', 'Re_enter_OTP', 'Reject', 'Report', 'Request_feature_CTA', 'Request_feature_CTA_submit', 'Requirement_filters_applied',
  'Requirement_filters_removed', 'Requirement_sub_tab', 'Requirement_visit', 'Review_reply_submit', 'Save_profile_image', 'Search',
  'Search_result_action', 'Search_tap_on_recommendation', 'See_enquires', 'See_proposals', 'See_your_profile',
  'Select_business_type_proceed_CTA', 'Seller_detail_connect', 'Seller_prices_action', 'Send_KYC_invitation_CTA', 'Sent_withdraw',
  'Service_other_profile', 'Service_type', 'Service_type_actions', 'Services_form_submission', 'Services_order', 'Share',
  'Start_your_KYC_verification_CTA', 'Submit_order_CTA', 'Submit_post_CTA', 'Submit_service_request', 'Tap_on_business_profile',
  'Tap_on_comment', 'Tap_on_CTA_send_enquiry', 'Tap_on_CTA_send_proposal', 'Tap_on_email', 'Tap_on_likes', 'Tap_on_phone', 'Tap_on_post',
  'Tap_on_product_category', 'Tap_on_product_line', 'Tap_on_product_tile', 'Tap_on_profile_products', 'Tap_on_reply', 'Tap_on_view_shop',
  'Track_shipment', 'Update_CTA', 'Upload_profile_image', 'User_login_type', 'User_profile_actions', 'Vendor_profile', 'Verify_account',
  'View_all_services', 'View_documents', 'View_enquires', 'View_order_details', 'View_proof_doc', 'View_proposals',
  'View_service_request', 'Viewed_profiles', 'Viewed_profiles_connect', 'Withdraw', 'Write_review', 'Zoltra_credit_confirm',
  'Zoltra_credit_CTA', 'Zoltra_credit_get_money_now', 'Zoltra_credit_submit_request', 'Zoltra_credit_user_actions', 'Zoltra_invest_CTA',
  'Zoltra_pay_CTA',
] as const; // prettier-ignore

export type TraderEventType = (typeof types)[number];
export const TraderEventType = Object.fromEntries(types.map(type => [type, type])) as { readonly [T in TraderEventType]: T };

interface EventSchema {
  eventType: string;
  customEventSchemaId: string;
  customEventSchemaVersion: number;
}

/** Every type has its own schema, whose ID is the type's name in lower case. */
export const TRADER_EVENT_SCHEMA_DETAIL: Partial<Record<string, EventSchema>> = Object.fromEntries(
  types.map(type => [type, { eventType: type, customEventSchemaId: type.toLowerCase(), customEventSchemaVersion: 1 }]),
);
