import { TestBed } from '@angular/core/testing';
import { arcPath } from './arc';
import { RoundProgressComponent } from './round-progress.component';

describe('The ring', () => {
  it.each([
    ['nothing', undefined, ''],
    ['a quarter', 25, 'M 50 10 A 40 40 0 0 1 90 50'],
    ['three quarters', 75, 'M 50 10 A 40 40 0 1 1 10 50'],
    ['less than nothing', -5, ''],
  ])('draws %s', (_, value, path) => {
    expect(arcPath(value, 100, 40, 50).replace(/\d+\.\d+/g, (number) => String(Math.round(+number)))).toBe(
      path,
    );
  });

  it('never closes: an arc that ends where it begins is invisible', () => {
    expect(arcPath(130, 100, 40, 50)).not.toMatch(/ 50 10$/);
  });

  it.each([
    ['off', { on: false, color: 'red', disableGradient: true }, 'stroke: #5F5F5F;'],
    ['on', { on: true, color: 'red' }, 'stroke: url(#linear);'],
    ['on in a colour of its own', { on: true, color: 'red', disableGradient: true }, 'stroke: red;'],
  ])('is coloured for %s', (_, inputs, stroke) => {
    const ring = TestBed.createComponent(RoundProgressComponent);
    for (const [name, value] of Object.entries(inputs)) ring.componentRef.setInput(name, value);
    ring.detectChanges();
    expect(ring.nativeElement.querySelector('path').getAttribute('style')).toContain(stroke);
  });

  it('moves from the old value to the new one, the last change winning', () => {
    vi.useFakeTimers();
    const ring = TestBed.createComponent(RoundProgressComponent);
    const drawn: number[] = [];
    ring.componentInstance.onRender.subscribe((value) => drawn.push(Math.round(value)));
    for (const current of [100, 20]) {
      ring.componentRef.setInput('current', current);
      ring.detectChanges();
      vi.advanceTimersByTime(100);
    }
    const turn = drawn.length;
    vi.advanceTimersByTime(1000);
    expect(drawn[0]).toBeLessThan(20);
    expect(drawn.slice(turn).every((value, at, all) => !at || value <= all[at - 1])).toBe(true);
    expect(drawn.at(-1)).toBe(20);
    vi.useRealTimers();
  });
});
