import { Injectable } from '@angular/core';
import { path, type Query } from '@app/core/address';
import { BackEnd, bases } from '@app/core/back-end';
import type { Data } from '@app/records/app';
import type { Page } from '@app/records/lists';
import type * as orders from '@app/records/orders';

const { omsBaseUrl } = bases;

/** What a business owes for its orders, and what it has paid. */
@Injectable({ providedIn: 'root' })
export class PaymentService extends BackEnd {
  readonly getPaymentDueList = (params: Query) => this.get<Page<orders.PaymentDueRecord>>(omsBaseUrl, '/payment-mile-stone/unpaid', params);
  readonly getKPIDetails = (orgId: string) =>
    this.get<{ credit: orders.PayablesKpiRecord[] }>(omsBaseUrl, path`/order/organization/${orgId}/kpi`);
  readonly getPaymentReceivedList = (params: Query) => this.get<Page<orders.MadePayment>>(omsBaseUrl, '/payment-received', params);
  readonly getPaymentMilestoneList = (params: Query) =>
    this.get<Data<orders.PaymentMilestoneRecord[]>>(omsBaseUrl, '/payment-mile-stone', params);
  readonly paymentDetail = (id: number | string) =>
    this.get<{ PaymentReceived?: orders.MadePayment }>(omsBaseUrl, path`/payment-received/${id}`);
  readonly paymentUpdateValue = (paymentId: number, body: { paymentStatus: 'COMPLETED' | 'Failed'; paymentModeName: 'Payment Gateway' }) =>
    this.patch(omsBaseUrl, path`/payment-received/${paymentId}`, body);
  readonly getBankAccounts = (params: Query) => this.get<Data<orders.ReceivingAccountRecord[]>>(omsBaseUrl, '/accounts', params);
}
