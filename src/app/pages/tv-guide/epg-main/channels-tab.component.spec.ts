import { TestBed } from '@angular/core/testing';
import { DataService } from '../../../services/data/data.service';
import { ChannelMarks } from './channel-marks.service';
import { ChannelsTabComponent } from './channels-tab.component';

it('asks for one page at a time, though the page scrolls meanwhile', async () => {
  const getPrograms = vi.fn((...[, , , , ok]: unknown[]) => setTimeout(ok as () => void, 0, [{}]));
  TestBed.configureTestingModule({
    providers: [
      { provide: DataService, useValue: { getPrograms } },
      { provide: ChannelMarks, useValue: { load: async () => undefined, entryOf: () => ({}) } },
    ],
  });
  const tab = TestBed.runInInjectionContext(() => new ChannelsTabComponent());
  tab.box = { channel_meta: {}, sb_id: '', device_id: '' };
  await Promise.resolve();
  tab.load('', '');
  await tab.more('', '');
  await vi.waitFor(() => expect(tab['entries'].value).toHaveLength(1));
  await Promise.all([tab.more('', ''), tab.more('', '')]);
  expect(getPrograms.mock.calls.map(([, offset]) => offset)).toEqual([0, 15]);
});
