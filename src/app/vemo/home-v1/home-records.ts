import { Injectable, signal } from '@angular/core';
import { INDIA, MALAYSIA } from '@app/core/ids';
import { storage } from '@app/core/storage';
import type { BucketDetails, Organization, Profile, User } from '@app/records/people';

/** The records of the user and their business that all parts of the home share. These are copies: call `read` for the latest ones. */
@Injectable()
export class HomeRecords {
  readonly token = signal('');
  snOrgProfile?: Profile;
  readonly organization = signal<Organization | undefined>(undefined);
  readonly user_cred = signal<User | undefined>(undefined);
  systemUserId = '';
  readonly BucketDetails = signal<BucketDetails | undefined>(undefined);

  read(): void {
    this.token.set(storage.text('accessToken'));
    this.snOrgProfile = storage.record('sn-org-profile');
    this.organization.set(storage.record('organization'));
    this.user_cred.set(storage.record('user_cred'));
    this.systemUserId = storage.text('systemUserId');
    this.BucketDetails.set(storage.record('BucketDetails'));
  }

  get isIndia(): boolean {
    return this.organization()?.organization_country?._id === INDIA;
  }
  get isMalaysia(): boolean {
    return this.organization()?.organization_country?._id === MALAYSIA;
  }
}
