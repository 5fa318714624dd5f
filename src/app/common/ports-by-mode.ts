import type { AbstractControl } from '@angular/forms';

type PortTag = 'SEA' | 'AIR';

/** Goods that fly go to airports, all others to seaports. */
export const portTag = (mode?: string): PortTag => (mode === 'Air' ? 'AIR' : 'SEA');

const isEmpty = (value: unknown): boolean => !value || (Array.isArray(value) && !value.length);

/** The port fields of a form, which have to suit its mode of transport. */
export class PortsByMode {
  private savedPorts?: { tag: PortTag; ports: unknown[] };

  constructor(private readonly ports: AbstractControl[]) {}

  /**
   * Empties the fields if their ports don't suit the new mode; true if there were any. If the user returns to the old
   * mode, the ports are restored, unless others were chosen meanwhile.
   */
  change(before?: string, now?: string): boolean {
    const [tag, wanted] = [portTag(before), portTag(now)];
    if (tag === wanted) return false;
    const ports = this.ports.map(({ value }) => value as unknown);
    const { savedPorts } = this;
    if (!ports.every(isEmpty)) {
      this.savedPorts = { tag, ports };
      for (const port of this.ports) port.setValue(Array.isArray(port.value) ? [] : null);
      return true;
    }
    if (savedPorts?.tag === wanted) this.ports.forEach((port, i) => port.setValue(savedPorts.ports[i]));
    return false;
  }
  /** Call this when the form is emptied. */
  forget(): void {
    this.savedPorts = undefined;
  }
}
