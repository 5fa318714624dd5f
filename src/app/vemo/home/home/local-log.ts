import { storage, type StoredText } from '@app/core/storage';

/** What the phone keeps that says something about the app and nothing about its user, their business or their money. */
const HARMLESS: readonly StoredText[] = [
  'appVersion',
  'deviceName',
  'platform',
  'languageCode',
  'userMode',
  'trader_type',
  'doForceLogout',
  'isOnboarded',
  'joyRideSteps',
  'isTour',
  'isLoanTour',
  'homeInitial',
  'locationStatus',
  'app_update_is_mandatory',
  'last_loaded_post_created_at',
  'kyc-reject-popup',
  'bank_statement_reject_popup',
  'expiredModalShownDate',
];

/** The state of the app on this phone, for the platform's log. */
export const localLog = () => ({
  data: {
    localStorageData: Object.fromEntries(HARMLESS.filter(key => storage.has(key)).map(key => [key, storage.text(key)])),
    is_failed: true,
  },
  message: 'MOBILE_APPLICATION_LOCAL_DATA',
});
