import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { amountText } from '@app/core/money';
import { countryName } from '@app/core/names';
import { isPublished } from '@app/core/existing-businesses';
import { logoOf, pictureAddress } from '@app/core/pictures';
import { isOwn } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { RequirementRecord } from '@app/records/market';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { Fact } from '@app/ui/facts.component';
import { type SheetEntry, RequirementActions } from '../requirement-actions';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { LongTextComponent } from '@app/ui/long-text.component';
import { RequirementTermsComponent } from '../requirement-terms.component';
import { StatusComponent } from '@app/ui/status.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { DateAgoPipe } from '@app/services/date-ago.pipe';

/** One requirement in full, with the actions for its owner and for others. */
@Component({
  selector: 'app-requirement-detail',
  imports: [
    BaseModule,
    DateAgoPipe,
    FactsComponent,
    LongTextComponent,
    RequirementTermsComponent,
    StatusComponent,
    TierComponent,
    TileComponent,
  ],
  templateUrl: './requirement-detail.page.html',
  styleUrl: './requirement-detail.page.scss',
})
export class RequirementDetailPage {
  private readonly requirements = inject(RequirementsService);
  private readonly nav = inject(NavController);

  readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  /** Loads the requirement; undefined if its owner has deleted it. */
  readonly getRequirementList = () =>
    this.requirements.getRequirementDetail(this.id).pipe(map(({ data }) => (isPublished(data) ? data : undefined)));
  readonly requirementDetail = new LoadedRecord(this.getRequirementList);

  readonly logoOf = logoOf;
  readonly requirementsPage = routingURL.RequirementsListPage;
  readonly actions = new RequirementActions({
    page: 'Requirement Detail Page',
    requirement: () => this.requirementDetail.value,
    canOpenInactive: true,
    sheetEntries: requirement => this.sheetEntries(requirement),
    onDeleted: (_, isHere) => isHere && void this.nav.navigateBack(`/${routingURL.MyRequirementsListPage}`),
  });

  private sheetEntries(requirement: RequirementRecord): SheetEntry[] {
    const entries: SheetEntry[] = ['close', 'report', 'block'];
    if (storage.record('sn-org-profile')?.trader_type === 'Importer') entries.unshift('copy');
    if (isOwn(requirement) && requirement.status !== 'Closed') entries.unshift('share');
    return entries;
  }

  get isOwn(): boolean {
    const requirement = this.requirementDetail.value();
    return !!requirement && isOwn(requirement);
  }
  get isAnswered(): boolean {
    const { requirement_type, sended_proposal, sended_inquiry } = this.requirementDetail.value() ?? {};
    return !!(requirement_type === 'Buy' ? sended_proposal : sended_inquiry);
  }
  readonly pictures = computed(() => (this.requirementDetail.value()?.media ?? []).flatMap(entry => pictureAddress(entry) ?? []));
  get country(): string {
    return countryName(this.requirementDetail.value()?.country);
  }
  readonly facts = computed((): Fact[] => {
    const r = this.requirementDetail.value()!;
    const listOf = (names: string[] | undefined) => names?.join(', ');
    // The route above already shows a single country or port.
    const listOfSeveral = (names: string[] | undefined) => (names && names.length > 1 ? listOf(names) : '');
    const minimum = r.minimum_order_quantity && `${amountText(r.minimum_order_quantity)} ${r.unit?.unit_code ?? ''}`;
    const facts: [string, Fact['value']][] = [
      ['category', listOf(r.category?.map(c => translate(c.category_name)))],
      ['sub-category', listOf(r.sub_category?.map(c => translate(c.category_name)))],
      ['minimum-order', minimum],
      ['order-type', r.order_type?.category_name],
      ['incoterm', r.incoterms?.category_name],
      ['mode-of-shipment', r.mode_of_shipment?.category_name],
      ['payment-terms', r.payment_terms],
      ['goods-from', listOfSeveral(r.source_of_supply?.map(countryName))],
      ['goods-to', listOfSeveral(r.destination_of_supply?.map(countryName))],
      ['ports', listOfSeveral(r.port_of_destination?.map(p => p.name))],
    ];
    return facts.map(([label, value]) => ({ label: translate(label), value: value && translate(String(value)) }));
  });
}
