import { Component, computed, input } from '@angular/core';

/** Whether a value is too long for half the width, or has a part that can't wrap, such as an email address or a large sum. */
const isLong = (value: string): boolean => value.length > 24 || value.split(/[ \n]/).some(word => word.length > 14);

export interface Fact {
  label: string;
  value: string | number | null | undefined;
}

/** Read-only values in a ruled grid. Empty ones are left out, long ones take the whole width. */
@Component({
  selector: 'app-facts',
  template: `<dl class="facts">
    @for (fact of shown(); track fact.label) {
      <div [class.w]="fact.wide">
        <dt>{{ fact.label }}</dt>
        <dd>{{ fact.value }}</dd>
      </div>
    }
  </dl>`,
})
export class FactsComponent {
  readonly facts = input.required<readonly Fact[]>();

  readonly shown = computed(() => {
    const cells = this.facts()
      .filter(f => String(f.value ?? '').trim())
      .map(f => ({ ...f, wide: isLong(String(f.value)) }));
    // Two short values share a row. One without a neighbour takes the whole width too.
    for (let i = 0; i < cells.length; i++) {
      if (cells[i].wide) continue;
      const next = cells.at(i + 1);
      if (next && !next.wide) i++;
      else cells[i].wide = true;
    }
    return cells;
  });
}
