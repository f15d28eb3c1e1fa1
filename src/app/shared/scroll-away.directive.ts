import { Directive, ElementRef, NgZone, inject } from '@angular/core';
import type { OnDestroy, OnInit } from '@angular/core';
import type { ScrollDetail } from '@ionic/angular';

/** Lets what floats over the content go (class "scrolled") while the user reads on; a move back brings it again. */
@Directive({ selector: 'ion-content[scrollAway]' })
export class ScrollAwayDirective implements OnDestroy, OnInit {
  private readonly content: HTMLIonContentElement = inject(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);

  ngOnInit() {
    this.content.scrollEvents = true;
    this.zone.runOutsideAngular(() => this.content.addEventListener('ionScroll', this.follow));
  }

  ngOnDestroy() {
    this.content.removeEventListener('ionScroll', this.follow);
  }

  private readonly follow = ({ detail }: CustomEvent<ScrollDetail>) => {
    if (Math.abs(detail.deltaY) > 2)
      this.content.classList.toggle('scrolled', detail.deltaY > 0 && detail.scrollTop > 20);
  };
}
