import { Component, Input } from '@angular/core';
import { APPLIANCE_TYPE_ICONS } from '../../model/tables/appliances';
import { ApplianceIcons } from '../../model/tables/appliance-icons';

/** Draws a type of appliance in the colour and size of the text around it; a switch plate for no type. */
@Component({
  selector: 'appliance-icon',
  template: `
    @if (hasPicture) {
      <span [style.mask-image]="picture"></span>
    } @else if (type) {
      <i [class]="glyph"></i>
    } @else {
      <svg viewBox="0 0 24 24" fill="none" stroke="currentColor" stroke-width="1.6" stroke-linejoin="round">
        <rect x="4" y="3" width="16" height="18" rx="3" />
        <rect x="8.5" y="7" width="7" height="10" rx="1.5" />
        <path d="M8.5 12h7" />
      </svg>
    }
  `,
  styleUrl: './appliance-icon.component.css',
  host: { 'aria-hidden': 'true' },
})
export class ApplianceIconComponent {
  @Input({ required: true }) type: string | undefined;

  protected get hasPicture() {
    return APPLIANCE_TYPE_ICONS[this.type ?? ''];
  }

  protected get picture() {
    return `url('assets/img/${this.type}.svg')`;
  }

  protected get glyph() {
    return ApplianceIcons.icons[this.type ?? ''] ?? 'def-app-icon';
  }
}
