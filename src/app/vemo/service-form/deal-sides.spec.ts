import { storage } from '@app/core/storage';
import type { Profile } from '@app/records/people';
import { changeSides, isOwnBusiness } from './deal-sides';
import { SERVICE_FORMS } from './service-forms';
import { groupOf, requestOf } from './service-request';

it('a buyer stays who they are, and can’t buy from themselves', () => {
  const email = 'office@selatmaju.test';
  const profile = { organization_id: { organization_name: 'Selat Maju', organization_email: { email } } } as Profile;
  storage.setRecord('sn-org-profile', profile);
  const form = SERVICE_FORMS['customised_escrow'];
  const group = groupOf(form.steps[0], { profile });
  changeSides(group);
  group.patchValue({ exporter_company_name: 'Selat Maju', exporter_company_email: email });
  expect([isOwnBusiness(group), isOwnBusiness(group)]).toEqual([true, false]);
  const sent = requestOf(form, 'escrow', [group], []).field_config;
  expect(sent).toHaveLength(19);
  expect(sent.filter(field => /_(name|email)$/.test(field.field_name) && field.field_value)).toEqual([
    { field_name: 'importer_company_name', field_value: 'Selat Maju' },
    { field_name: 'importer_email', field_value: email },
  ]);
});
