import type { RouteKey } from '@app/services/routing-navigation.modal';
import { SERVICE_FORMS } from '../service-form/service-forms';

/** The detail page of a service request; freight requests have their own. Undefined for an unknown service. */
export function requestPage(navigation: string | undefined): RouteKey | undefined {
  if (navigation === 'freight_forwarding') return 'FrieghtForwardingDetailPage';
  return navigation && navigation in SERVICE_FORMS ? 'MyServiceDetailPage' : undefined;
}
