import { Directive, ElementRef, Input, SecurityContext, inject } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';

/** What an answer may choose of its own look. Nothing here leaves its place or fetches anything. */
const LOOKS = [
  'color',
  'background-color',
  'font-size',
  'font-style',
  'font-weight',
  'text-align',
  'text-decoration',
  'width',
  'height',
  'max-width',
];

/** An answer's markup, without all that is active in it but with its own colours and sizes. */
@Directive({ selector: '[answer]' })
export class AnswerDirective {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly sanitizer = inject(DomSanitizer);

  @Input({ required: true }) set answer(markup: string) {
    const { body } = new DOMParser().parseFromString(markup, 'text/html');
    const styled = [...body.querySelectorAll<HTMLElement>('[style]')];
    // The sanitizer keeps classes, by which the elements are found again, and drops all styles.
    styled.forEach((element, place) => (element.className = `look-${place}`));
    this.host.innerHTML = this.sanitizer.sanitize(SecurityContext.HTML, body.innerHTML) ?? '';
    // The app stays open behind what a link leads to.
    for (const link of this.host.querySelectorAll('a')) link.target = '_blank';
    styled.forEach(({ style }, place) => {
      const shown = this.host.querySelector<HTMLElement>(`.look-${place}`);
      for (const look of LOOKS) shown?.style.setProperty(look, style.getPropertyValue(look));
    });
  }
}
