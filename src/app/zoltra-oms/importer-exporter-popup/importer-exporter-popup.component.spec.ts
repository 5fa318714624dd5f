import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { of, throwError } from 'rxjs';
import { storage } from '@app/core/storage';
import type { Profile } from '@app/records/people';
import { UtilService } from '@app/services/util.service';
import { OrganizationService } from '@app/vemo/organization/organization.service';
import { member, storeMember } from '../../../test-session';
import { ImporterExporterPopupComponent } from './importer-exporter-popup.component';

it('requires a choice, and changes nothing but the trader type', async () => {
  storeMember();
  const profile = { ...member.snOrgProfile, trader_type: 'Both', about_us: 'Since 1980' } as Profile;
  storage.setRecord('sn-org-profile', profile);
  const modal = { dismiss: vi.fn(), backdropDismiss: true };
  const util = { presentToast: vi.fn() };
  const organizations = { updateProfile: vi.fn(() => throwError(() => ({ error: { message: 'Try later' } }))) };
  TestBed.configureTestingModule({
    imports: [ImporterExporterPopupComponent],
    providers: [
      { provide: IonModalToken, useValue: modal },
      { provide: UtilService, useValue: util },
      { provide: OrganizationService, useValue: organizations },
    ],
  });
  const popup = TestBed.createComponent(ImporterExporterPopupComponent).componentInstance;
  expect(modal.backdropDismiss).toBe(false);

  await popup.importerpopupClose();
  expect(util.presentToast).toHaveBeenLastCalledWith('Kindly select importer or exporter');
  expect(organizations.updateProfile).not.toHaveBeenCalled();

  popup.changeTraderType('Exporter');
  await popup.importerpopupClose();
  expect(util.presentToast).toHaveBeenLastCalledWith('Try later');
  expect(storage.record('sn-org-profile')).toEqual(profile);
  expect(modal.dismiss).not.toHaveBeenCalled();

  organizations.updateProfile.mockReturnValue(of({ message: 'Saved' }) as never);
  await popup.importerpopupClose();
  expect(JSON.stringify(organizations.updateProfile.mock.lastCall)).toBe(
    JSON.stringify(['p1', { business_categories: ['g1'], business_name: 'Malabar Spices', trader_type: 'Exporter' }]),
  );
  expect(storage.record('sn-org-profile')).toEqual({ ...profile, trader_type: 'Exporter' });
  expect(modal.dismiss).toHaveBeenCalledExactlyOnceWith(true);
});
