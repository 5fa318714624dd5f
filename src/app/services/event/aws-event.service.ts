import { Injectable } from '@angular/core';
import { environment } from '@env';
import { whenDrawn } from '@app/core/idle';
import { storage } from '@app/core/storage';
import { uuid } from '@app/core/uuid';
import { TRADER_EVENT_SCHEMA_DETAIL, type TraderEventType } from './event-stream.config';

/** The details of a reported user action beside its type. The service adds the user and the business. */
export interface EventDetails {
  sourcePage?: string;
  userAction?: string;
  phoneNumber?: string | number | null;
  buttonName?: string | null;
  orderID?: string | number | null;
}

interface EventRecord {
  customEventDetails: EventDetails;
  eventType: string;
  customEventSchemaId: string;
}

/**
 * Reports what the user does, with one line per tap. Reporting runs in the background and never throws:
 *
 *   this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: PAGE, userAction: 'Tap on Close' });
 */
@Injectable({ providedIn: 'root' })
export class AwsEventService {
  /** Some callers pass a type that isn't in the table; it is sent under its own name. */
  triggerTraderEvent(traderEventType: TraderEventType | (string & {}), customEventDetails?: EventDetails): void {
    try {
      this.trigger(this.createAwsEventModal(traderEventType, customEventDetails));
    } catch (error) {
      console.debug('Event not reported', error);
    }
  }

  private createAwsEventModal(type: string, details: EventDetails = {}): EventRecord {
    const { eventType = type, customEventSchemaId = '' } = TRADER_EVENT_SCHEMA_DETAIL[type] ?? {};
    return { customEventDetails: details, eventType, customEventSchemaId };
  }

  private trigger(event: EventRecord): void {
    const details = event.customEventDetails;
    const organization = storage.record('organization');
    const now = new Date();
    const AppEvent = {
      id: uuid(),
      name: event.eventType,
      type: event.customEventSchemaId,
      subType: plain(details.sourcePage),
      description: '',
      sourceDetails: { sourceType: 'ZOLTRA_GLOBAL_APP' },
      additionalDetails: [
        { refType: 'Email', refValue: storage.text('sign_up') || null },
        { refType: 'sourceTraderType', refValue: storage.record('sn-org-profile')?.trader_type },
        { refType: 'userAction', refValue: plain(details.userAction) },
        { refType: 'phoneNumber', refValue: plain(details.phoneNumber) },
        { refType: 'buttonName', refValue: plain(details.buttonName) },
        ...(details.orderID ? [{ refType: 'orderID', refValue: plain(details.orderID) }] : []),
      ],
      userDetails: {
        userId: storage.text('systemUserId') || null,
        realmId: storage.text('realmIdentifier') || null,
        userName: organization?.organization_name,
      },
      appDetails: {
        appType: storage.text('platform') || null,
        appId: '33',
        appVersion: storage.text('appVersion') || null,
        appVersionName: '',
        deviceId: storage.text('deviceId') || null,
        url: '',
        browser: '',
      },
      screenDetails: { screen: plain(details.sourcePage), sessionId: organization?._id },
    };
    const metadata = { additionalProp1: {}, additionalProp2: {}, additionalProp3: {} };
    // Waits until the tap has shown its effect, because a phone takes long to format its first date.
    whenDrawn(() => {
      const payload = { AppEvent: { ...AppEvent, creationDetails: { createdAt: now.toLocaleString() } } };
      const body = JSON.stringify([{ schemaId: '220', payload, key: organization?._id, metadata }]);
      const headers = { 'content-type': 'application/json' };
      // `keepalive` because the tap may have led to a partner's page, which would abort the request.
      fetch(environment.eventSdkBaseUrl, { method: 'POST', headers, body, keepalive: true }).catch(() => undefined);
    });
  }
}

/** Drops objects: the record of a user or a business, passed by mistake, must not end up in a report. */
const plain = (value: unknown): unknown => (typeof value === 'object' && value !== null ? undefined : value);
