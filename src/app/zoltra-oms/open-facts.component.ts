import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { type Fact, FactsComponent } from '@app/ui/facts.component';

/** On a green page: what is still open of an order that was closed. */
@Component({
  selector: 'app-open-facts',
  imports: [FactsComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  styles: `
    app-facts {
      display: block;
      margin-top: 20px;
      padding: 0 16px;
      border-radius: var(--zg-r-m);
      background: #fff;
      text-align: start;
    }
  `,
  template: `
    @if (isAny()) {
      <app-facts [facts]="facts()" />
    }
  `,
})
export class OpenFactsComponent {
  readonly facts = input.required<readonly Fact[]>();
  readonly isAny = computed(() => this.facts().some(({ value }) => value));
}
