import { Component } from '@angular/core';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { vehicleImage } from '@app/ui/vehicles';

/** A map of ports and the trade routes between them. It is part of the app, so that the first page never waits for a picture. */
@Component({
  selector: 'app-lane-map',
  imports: [NotTranslatePipe],
  styles: `
    :host {
      display: flex;
      height: 100%;
    }
    /* Shrinks with the screen as long as the names stay readable. Where even that is too high, its lower edge is cut off. */
    svg {
      width: 100%;
      max-height: max(100%, 300px);
      margin: auto 0;
    }
    text {
      font: 700 16px var(--zg-font);
      fill: var(--zg-ink);
      text-anchor: middle;
    }
    .lanes,
    .port {
      fill: none;
      stroke: var(--zg-ink);
      stroke-width: 3;
      stroke-linejoin: round;
    }
    .port {
      fill: var(--zg-page);
    }
    .gap {
      fill: var(--zg-brand);
    }
  `,
  template: `
    <svg viewBox="0 56 390 380" role="img" [attr.aria-label]="'Trade routes between ports' | notTranslate">
      <path class="lanes" d="M214 118H72V376L214 234M214 118V234L326 346V376M326 168V376" />
      @for (way of routes; track way) {
        <g [attr.transform]="'translate(' + way.x + ' ' + way.y + ')'">
          <circle class="gap" r="21" />
          <image [attr.href]="way.vehicle" x="-16" y="-16" width="32" height="32" [attr.transform]="way.turn" />
        </g>
      }
      @for (port of ports; track port.name) {
        <g [attr.transform]="'translate(' + port.x + ' ' + port.y + ')'">
          <circle class="port" r="20" />
          <image [attr.href]="'assets/flags/' + port.country + '.svg'" x="-15" y="-15" width="30" height="30" />
          <text [attr.x]="port.textX ?? 0" [attr.y]="port.textY">{{ port.name }}</text>
        </g>
      }
    </svg>
  `,
})
export class LaneMapComponent {
  /** The ports in the drawing, and where each name stands beside its flag. */
  readonly ports = [
    { name: 'Jebel Ali', country: 'ae', x: 72, y: 118, textY: -30 },
    { name: 'Mundra', country: 'in', x: 214, y: 118, textY: -30 },
    { name: 'Chennai', country: 'in', x: 214, y: 234, textY: 1, textX: -62 },
    { name: 'Hai Phong', country: 'vn', x: 326, y: 168, textY: -30 },
    { name: 'Port Klang', country: 'my', x: 326, y: 376, textY: 42 },
    { name: 'Mombasa', country: 'ke', x: 72, y: 376, textY: 42 },
  ];
  readonly routes = [
    { vehicle: vehicleImage('mode-sea'), x: 143, y: 118, turn: 'scale(-1 1)' },
    { vehicle: vehicleImage('mode-rail'), x: 214, y: 176 },
    { vehicle: vehicleImage('mode-air'), x: 326, y: 258, turn: 'rotate(90)' },
    { vehicle: vehicleImage('mode-sea'), x: 72, y: 247 },
    { vehicle: vehicleImage('mode-sea'), x: 270, y: 290 },
  ];
}
