import { storage, type StoredText } from '@app/core/storage';

/** The stored values that the log may contain. Records of the user, their business and their money stay out of it. */
const NON_PERSONAL_KEYS: readonly StoredText[] = [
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

/** The state of the app on this phone, as the server's log expects it: always marked as failed. */
export const localLog = () => ({
  data: {
    localStorageData: Object.fromEntries(NON_PERSONAL_KEYS.filter(key => storage.has(key)).map(key => [key, storage.text(key)])),
    is_failed: true,
  },
  message: 'MOBILE_APPLICATION_LOCAL_DATA',
});
