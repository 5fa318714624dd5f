import type { AbstractControl } from '@angular/forms';

type PortTag = 'SEA' | 'AIR';

/** Goods that fly go to airports, all others to seaports. */
export const portTag = (mode?: string): PortTag => (mode === 'Air' ? 'AIR' : 'SEA');

const isEmpty = (value: unknown): boolean => !value || (Array.isArray(value) && !value.length);

/** The ports in a form, which have to suit its mode of shipment. */
export class PortsByMode {
  private left?: { tag: PortTag; ports: unknown[] };

  constructor(private readonly ports: AbstractControl[]) {}

  /**
   * Empties the fields whose ports belong to the mode before; true if there were any. Whoever goes back to that mode finds
   * them again, unless they have chosen others meanwhile.
   */
  change(before?: string, now?: string): boolean {
    const [tag, wanted] = [portTag(before), portTag(now)];
    if (tag === wanted) return false;
    const ports = this.ports.map(({ value }) => value as unknown);
    const { left } = this;
    if (!ports.every(isEmpty)) {
      this.left = { tag, ports };
      for (const port of this.ports) port.setValue(Array.isArray(port.value) ? [] : null);
      return true;
    }
    if (left?.tag === wanted) this.ports.forEach((port, i) => port.setValue(left.ports[i]));
    return false;
  }
  /** The form begins anew. */
  forget(): void {
    this.left = undefined;
  }
}
