import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { environment } from '@env';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { UserInvitePage } from './user-invite.page';

describe('UserInvitePage', () => {
  const close = vi.fn(async () => undefined);

  function open() {
    TestBed.configureTestingModule({ imports: [UserInvitePage], providers: [{ provide: Overlays, useValue: { close } }] });
    vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    return TestBed.createComponent(UserInvitePage);
  }

  it('passes the inviting user to the frame, and leaves out unknown values', () => {
    storage.setText('accessToken', 'a&b=c');
    storage.setRecord('organization', { _id: 'o1', organization_name: 'Sons & Daughters #1' });
    storage.setRecord('user_cred', { _id: 'u1', registry_user_id: '700001' });
    const page = open();
    page.detectChanges();
    const frame = (page.nativeElement as HTMLElement).querySelector('iframe')!;
    expect(frame.getAttribute('allow')).toContain('camera; microphone');
    const address = new URL(frame.src);
    expect(address.origin + address.pathname).toBe(`${environment.transactionBaseUrl}/user-invite`);
    expect([...address.searchParams.keys()]).toEqual(['localStorageData', 'data', 'accessToken', 'random', 'parentUrl', 'lang']);
    expect(address.searchParams.get('accessToken')).toBe('a&b=c');
    expect(address.searchParams.get('localStorageData')).toBe(
      '{"organizationId":"o1","systemUserId":"700001","organizationName":"Sons & Daughters #1","role":null}',
    );
  });

  it('closes on the message of the frame', () => {
    const page = open().componentInstance;
    page.onFrameMessage({});
    expect(close).not.toHaveBeenCalled();
    page.onFrameMessage({ close: true });
    expect(close).toHaveBeenCalledExactlyOnceWith(true);
  });
});
