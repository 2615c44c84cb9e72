/*
 * Binds an action to its parameters and loading flag, and points the action back at the slot so
 * the queue can tell whether a failed action is still the current one.
 */
namespace KXFrameWork.Scut;

/// <summary>An action that waits for those before it.</summary>
public sealed class ActionQueueSlot
{
    public ActionQueueSlot(GameAction action, ActionParam? param, bool showLoading)
    {
        (Action, Param, ShowLoading) = (action, param, showLoading);
        action.ActionQueueSlot = this;
    }

    public GameAction Action { get; }
    public ActionParam? Param { get; }
    public bool ShowLoading { get; }
}
