/*
 * Checks that LoaderService keeps one overlay per pending operation, using fake overlays whose
 * `open` flag shows what the user would see.
 */
import { TestBed } from '@angular/core/testing';
import { LoaderService } from './loader.service';
import { Overlays } from './overlays';

describe('LoaderService', () => {
  it('shows one overlay for several users and closes it even when the answer overtakes its opening', async () => {
    const overlays: { open: boolean; present(): Promise<void>; dismiss(): Promise<void> }[] = [];
    const create = async () => {
      const overlay = {
        open: false,
        present: async () => void (overlay.open = true),
        dismiss: async () => void (overlay.open = false),
      };
      overlays.push(overlay);
      return overlay;
    };
    TestBed.configureTestingModule({ providers: [{ provide: Overlays, useValue: { loader: create } }] });
    const loader = TestBed.inject(LoaderService);

    void loader.showLoading();
    void loader.showLoading();
    // Nothing has been awaited yet, so the overlay is still opening here; closing has to wait for
    // `present`, or the flag would end up true.
    await loader.dismiss();
    expect(overlays.map(({ open }) => open)).toEqual([false]);

    await loader.showLoading();
    await overlays[1].dismiss(); // the user tapped it away
    await loader.showLoading();
    // The overlay that was tapped away still stands for its operation, so no third one is created
    // until `dismiss` has run.
    expect(overlays).toHaveLength(2);
    await loader.dismiss();
    await loader.showLoading();
    expect(overlays.map(({ open }) => open)).toEqual([false, false, true]);
  });
});
