import { Component, EventEmitter, Output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** Lies over the dashboard while the home is locked. Its halves close when it comes and part when it goes. */
@Component({
  selector: 'home-lock',
  template: `
    <div class="top"></div>
    <div class="bottom"></div>
    <button type="button" [attr.aria-label]="'HomePage.unlock' | translate" (click)="unlocked.emit()">
      <img src="assets/img/locked.svg" alt="" />
    </button>
    <p aria-hidden="true">{{ 'HomePage.unlock' | translate }}</p>
  `,
  styleUrl: './home-lock.component.css',
  imports: [TranslatePipe],
})
export class HomeLockComponent {
  @Output() readonly unlocked = new EventEmitter<void>();
}
