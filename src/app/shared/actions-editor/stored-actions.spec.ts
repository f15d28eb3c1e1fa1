/*
 * Runs StoredActions against a small backend kept in memory. `automation` builds the backend, two
 * drafts and shortcuts that save and delete them the way the editor does. The tests start several
 * operations without waiting, then compare what the backend holds with what the drafts show.
 */
import type { ActionDraft, EditedActions, WorkflowAction } from '../../model/workflow-actions';
import { StoredActions } from './stored-actions';

/** A backend that answers late, or not at all. */
function automation() {
  const stored: WorkflowAction[] = [];
  // Switched on in the middle of a test; from then on both operations answer undefined, which
  // stands for a refusal.
  const state = { isBroken: false };
  // Each answer takes a timer's turn, so calls made in one go overlap unless StoredActions orders
  // them.
  const late = () => new Promise((answer) => setTimeout(answer));
  const actions = new StoredActions({
    save: async (action) => {
      await late();
      if (state.isBroken) return undefined;
      // An action without an id gets one from its type, so the types in a test must differ: a
      // second 'one' would replace the first.
      const _id = action._id ?? `id of ${action.type}`;
      const at = stored.findIndex((each) => each._id === _id);
      // An unknown id gives -1 and the action is appended; a known one is replaced in its place,
      // so the order stays.
      stored.splice(at < 0 ? stored.length : at, at < 0 ? 0 : 1, { ...action, _id });
      return [...stored];
    },
    remove: async ({ _id }) => {
      await late();
      if (state.isBroken) return undefined;
      stored.splice(
        stored.findIndex((each) => each._id === _id),
        1,
      );
      // Success is null here, as opposed to the undefined of a refusal.
      return null;
    },
    restart: () => undefined,
  });
  const drafts: ActionDraft[] = [{ type: 'one' }, { type: 'two' }];
  const save = (draft: ActionDraft) => actions.save(drafts, { draft, action: { type: draft.type } });
  const remove = (draft: ActionDraft) => {
    // The deletion starts while the draft is still in the list, in the same order as the editor,
    // which emits before it splices.
    const deletion = actions.delete(drafts, draft);
    drafts.splice(drafts.indexOf(draft), 1);
    return deletion;
  };
  return { actions, drafts, remove, save, state, stored: () => stored.map(({ type }) => type) };
}

describe('actions that are stored one by one', () => {
  it('are stored once each, however quickly they are saved', async () => {
    const { drafts, save, stored } = automation();
    const [one, two] = drafts;
    void save(one);
    void save(two);
    void save(one);
    // Only the last save is awaited, yet the expectation covers all four, so the earlier ones must
    // have ended by then.
    await save(two);
    expect(stored()).toEqual(['one', 'two']);
  });

  it('are gone when they were deleted while being stored', async () => {
    const { drafts, remove, save, stored } = automation();
    const [one, two] = drafts;
    void save(one);
    void remove(one);
    await save(two);
    expect([stored(), drafts]).toEqual([['two'], [two]]);
  });

  it('are shown as they are when the backend refuses', async () => {
    const { drafts, remove, save, state, stored } = automation();
    const [one, two] = drafts;
    await save(one);
    state.isBroken = true;
    void save(two);
    await remove(one);
    // The refused deletion puts `one` back in its old place, and the refused save opens `two` for
    // editing again.
    expect([stored(), drafts]).toEqual([['one'], [one, { ...two, form: true }]]);
  });

  it.each<[string, ActionDraft, string]>([
    ['give way to what another phone has stored', { type: 'shown' }, 'stored'],
    ['stay while they are edited', { type: 'shown', form: true }, 'shown'],
  ])('%s', async (_, draft, expected) => {
    const lists = { rooms: [], remotes: {}, scenes: [] };
    const read = async (): Promise<EditedActions> => ({ ...lists, actions: [{ type: 'stored' }] });
    // The list that `read` returns replaces the shown one, except where a draft has `form` set:
    // its unsaved input would be lost.
    const renewed = await automation().actions.renew({ ...lists, actions: [draft] }, read);
    expect(renewed?.actions).toMatchObject([{ type: expected }]);
  });
});
