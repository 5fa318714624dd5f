import { translate } from '@app/core/words';
import type { ServiceDefinitionRecord } from '@app/records/services';

const ICONS: Record<string, string> = {
  freight_forwarding: 'mode-sea',
  business_verification: 'shield-checkmark-outline',
  customised_escrow: 'lock-closed-outline',
  post_shipment_financing: 'cash-outline',
  quality_inspection: 'clipboard-outline',
  transaction_level_credit_insurance: 'umbrella-outline',
};

type Service = Pick<ServiceDefinitionRecord, 'name' | 'navigation'>;

/** The icon of a service; an unknown service gets that of a document. */
export const serviceIcon = ({ navigation }: Service): string => ICONS[navigation] ?? 'document-text-outline';

/** The name of a service, translated if the app knows the service. */
export const serviceName = ({ name, navigation }: Service): string => (navigation in ICONS ? translate(navigation) : name);
export const serviceText = ({ navigation }: Service): string => (navigation in ICONS ? translate(`${navigation}-text`) : '');

/** The transit time of the goods. */
export const daysText = (count: number): string => translate(count === 1 ? 'one-day' : 'count-days', { count });
