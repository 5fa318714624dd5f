import { storage } from '@app/core/storage';
import { storeMember } from '../../../../test-session';
import { localLog } from './local-log';

it('the log has the state of the app, but no session data and no other stored values', () => {
  storeMember();
  storage.setText('matrixToken', 'secret');
  localStorage.setItem('languageJSON', '[]');
  localStorage.setItem('a-library-s-own-token', 'secret');
  expect(localLog()).toEqual({ data: { localStorageData: {}, is_failed: true }, message: 'MOBILE_APPLICATION_LOCAL_DATA' });
  storage.setText('appVersion', '1.0.0');
  storage.setText('isTour', 'true');
  expect(localLog().data.localStorageData).toEqual({ appVersion: '1.0.0', isTour: 'true' });
});
