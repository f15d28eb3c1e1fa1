import type { ActionDraft, EditedActions, WorkflowAction } from '../../model/workflow-actions';
import type { SavedAction } from './actions.component';

/** How an automation stores one of its actions. Each answers nothing when it failed. */
interface Calls {
  /** Gives what the automation does then, as far as that is told. */
  save(action: WorkflowAction): Promise<WorkflowAction[] | undefined>;
  remove(action: Pick<WorkflowAction, '_id' | 'device'>): Promise<unknown>;
  /** Reads all of them again, when a new one came back without its id. */
  restart(): void;
}

/**
 * The actions of an automation that stores each by itself. Each waits for the one before: a new action gets its id only
 * once it is stored, and without it would be stored twice or couldn't be deleted.
 */
export class StoredActions {
  private last: Promise<unknown> = Promise.resolve();

  constructor(private readonly calls: Calls) {}

  /** What is read takes the place of what is `shown`, unless some of that is being edited or has been since. */
  async renew(
    shown: EditedActions | undefined,
    read: () => Promise<EditedActions | undefined>,
  ): Promise<EditedActions | undefined> {
    const { last } = this;
    await last;
    const stored = await read();
    const isEdited = this.last !== last || shown?.actions.some(({ form }) => form);
    return stored && shown && isEdited ? { ...stored, actions: shown.actions } : stored;
  }

  save(drafts: ActionDraft[], { draft, action }: SavedAction) {
    return this.inTurn(async () => {
      const stored = await this.calls.save({ ...action, _id: draft._id });
      if (!stored) return void (draft.form = true);
      draft.device = action.device;
      const known = drafts.map(({ _id }) => _id);
      draft._id ??= stored.findLast(({ _id }) => !known.includes(_id))?._id;
      if (!draft._id) this.calls.restart();
    });
  }

  /** To be called before the draft goes from the list, into which a refused deletion puts it back. */
  delete(drafts: ActionDraft[], draft: ActionDraft) {
    const at = drafts.indexOf(draft);
    return this.inTurn(async () => {
      const { _id, device } = draft;
      if (_id && (await this.calls.remove({ _id, device })) === undefined) drafts.splice(at, 0, draft);
    });
  }

  private inTurn = (act: () => Promise<void>) => (this.last = this.last.then(act, act));
}
