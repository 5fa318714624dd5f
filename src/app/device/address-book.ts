import { Injectable } from '@angular/core';
import { isAndroid } from './phone';

export interface Contact {
  contactName?: string;
  contactNumber?: string;
}

/** The phone's contacts. Ask the user within the app before reading them: it is everybody he knows. */
@Injectable({ providedIn: 'root' })
export class AddressBook {
  /** Everyone with a name or a number, by name. Only Android phones have any to give. */
  async all(): Promise<Contact[]> {
    if (!isAndroid()) return [];
    const { Contacts } = await import('@capacitor-community/contacts');
    const { contacts } = await Contacts.getContacts({ projection: { name: true, phones: true } });
    return contacts
      .map(c => ({ contactName: c.name?.display ?? undefined, contactNumber: c.phones?.[0]?.number ?? undefined }))
      .sort((a, b) => (a.contactName ?? '').localeCompare(b.contactName ?? ''));
  }
}
