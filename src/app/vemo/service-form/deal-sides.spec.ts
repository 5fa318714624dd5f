import { storage } from '@app/core/storage';
import type { Profile } from '@app/records/people';
import { changeSides, clearIfOwnBusiness } from './deal-sides';
import { SERVICE_FORMS } from './service-forms';
import { createStepGroup, createRequestBody } from './service-request';

it('a business that buys becomes the importer with its own data, and can’t be the exporter too', () => {
  const email = 'office@selatmaju.test';
  const profile = { organization_id: { organization_name: 'Selat Maju', organization_email: { email } } } as Profile;
  storage.setRecord('sn-org-profile', profile);
  const form = SERVICE_FORMS['customised_escrow'];
  const group = createStepGroup(form.steps[0], { profile });
  changeSides(group);
  group.patchValue({ exporter_company_name: 'Selat Maju', exporter_company_email: email });
  expect([clearIfOwnBusiness(group), clearIfOwnBusiness(group)]).toEqual([true, false]);
  const sent = createRequestBody(form, 'escrow', [group], []).field_config;
  expect(sent).toHaveLength(19);
  expect(sent.filter(field => /_(name|email)$/.test(field.field_name) && field.field_value)).toEqual([
    { field_name: 'importer_company_name', field_value: 'Selat Maju' },
    { field_name: 'importer_email', field_value: email },
  ]);
});
