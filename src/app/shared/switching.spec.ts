import { TestBed } from '@angular/core/testing';
import { delay } from '../model/time';
import { LocalService } from '../services/local.service';
import { Switching } from './switching';

describe('Switching', () => {
  /** What the backend keeps, and the screen shows. */
  let stored: boolean;
  let shown: boolean;
  let switching: Switching;

  beforeEach(() => {
    stored = shown = true;
    switching = TestBed.inject(Switching);
  });

  const turn = (isOn: boolean, isTaken: boolean, pause: number) =>
    switching.turn(
      'schedule',
      isOn,
      (now) => (shown = now),
      async () => {
        await delay(pause);
        if (isTaken) stored = isOn;
        return isTaken ? null : undefined;
      },
    );

  it.each([
    ['the last change counts, however slow the one before', true, true, true],
    ['a refused one goes back to the one before', true, false, false],
    ['what was refused before it is nothing to go back to', false, false, true],
  ])('%s', async (_, isFirstTaken, isSecondTaken, expected) => {
    await Promise.all([turn(false, isFirstTaken, 20), turn(true, isSecondTaken, 0)]);
    expect([shown, stored]).toEqual([expected, expected]);
  });

  it('sends nothing for the next user that still waits when its own signs out', async () => {
    const changes = [turn(false, true, 20), turn(true, true, 0)];
    await delay(0);
    TestBed.inject(LocalService).session++;
    await Promise.all(changes);
    expect([shown, stored]).toEqual([false, false]);
  });

  it('reads again what was switched since it was asked for', async () => {
    const read = switching.read(async () => {
      const answer = stored;
      await delay(20);
      return answer;
    });
    await turn(false, true, 0);
    expect(await read).toBe(false);
  });

  it.each([true, false])('waits for no change, and shows what becomes of it: %s', async (isTaken) => {
    const change = turn(false, isTaken, 20);
    let opened = await switching.read(async () => stored);
    switching.follow('schedule', (now) => (opened = now));
    expect([stored, opened]).toEqual([true, false]);
    await change;
    expect(opened).toBe(!isTaken);
  });
});
