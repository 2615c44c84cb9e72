/*
 * Sends queued actions one at a time: Enqueue adds a slot, and StartNext makes the first one
 * current and sends it. It stays current until FinishCurrent, a failure or ClearActionQueue lets
 * go of it. After a failure the queue goes on if the action has an error callback; otherwise it
 * pauses with the action still current, and ResumeActionQueue sends it again. The loading count
 * covers waiting and current slots alike and decides Context.ShowLoading.
 */
namespace KXFrameWork.Scut;

// Actions that go one after the other. The first failure that nobody takes care of stops them.
public partial class ActionClient
{
    private readonly Queue<ActionQueueSlot> _SlotQueue = [];
    /// <summary>
    /// Already taken out of the queue. While it is set, StartNext starts no other.
    /// </summary>
    private ActionQueueSlot? _CurrentActionSlot;

    /// <summary>Queued actions for which the player has to wait.</summary>
    private int _ShowLoadingCount;

    public bool ActionQueuePaused { get; set; }
    /// <summary>
    /// Two waiting and one under way give 3.
    /// </summary>
    public int QueuedCount => _SlotQueue.Count + (_CurrentActionSlot is null ? 0 : 1);

    public string GetQueueTitles() => string.Concat(Slots().Select(static slot => slot.Action.TitleEx + " "));

    public void SendInActionQueue(int actionId, Action<Dictionary<object, object?>>? callback, ActionParam? actionParam, bool bShowLoading)
    {
        // Throws for a closed client, while SendInActionQueueEx leaves that to Enqueue, which uses
        // the error callback.
        ThrowIfClosed("上层应用程序编写错误：ActionClient已经被销毁，如需SendInActionQueue，请重建ActionClient. N#{0}");
        Enqueue(Create(actionId, callback, null, GameAction.TIMEOUTMS_NOT_SET), actionParam, bShowLoading);
    }

    public void SendInActionQueueEx(
        int actionId, Action<Dictionary<object, object?>>? callback, Action<ErrorCode, string>? errorCallback, ActionParam? actionParam, int timeout, bool showLoading) =>
        Enqueue(Create(actionId, callback, errorCallback, timeout), actionParam, showLoading);

    public void ResumeActionQueue()
    {
        if (_Closed)
        {
            _Logger.Warn("ActionClient已经销毁，无法恢复ActionQueue。有 [{0}] 个Action [{1}]", _SlotQueue.Count, WaitingIds());
            return;
        }
        _Logger.Info("ActionQueue被恢复。有 [{1}] 个Action。N#{0} {2}", SeqId, QueuedCount, GetQueueTitles());
        if (!ActionQueuePaused)
            return;
        ActionQueuePaused = false;
        // An action whose failure paused the queue is still current, so it is sent again before
        // those behind it.
        if (_CurrentActionSlot is not null)
            SendCurrent();
        else
            StartNext();
    }

    public void ClearActionQueue(string reason, bool noCallback)
    {
        if (QueuedCount == 0)
            _Logger.Info("ClearActionQueue [{2}] N#{0} [{1}],： 删除 0 个Action。", SeqId, URL, reason);
        else
            _Logger.Warn("ClearActionQueue({2}), [{3}] N#{0} [{1}] , ： 删除 [{4}] 个Action [{5}]",
                SeqId, URL, noCallback ? "无回调" : "有回调", reason, QueuedCount, WaitingIds());
        Context.ShowLoading = false;
        _ShowLoadingCount = 0;
        // A callback may queue new ones, which stay.
        var cleared = Slots().ToList();
        // Slots() is lazy, so the copy has to be made before this. Both are emptied before any
        // callback runs, so an action queued there finds no current slot in its way.
        _CurrentActionSlot = null;
        _SlotQueue.Clear();
        foreach (var slot in cleared)
        {
            if (!noCallback)
                slot.Action.InvokeErrorCallback(ErrorCode.UserCanceled, "ActionQueue被用户关闭");
            // Without callbacks only the error callback is left out; the action is still disposed
            // of and its Ended still runs.
            slot.Action.End();
        }
    }

    protected void Enqueue(GameAction action, ActionParam? param, bool showLoading)
    {
        if (_Closed)
        {
            action.InvokeErrorCallback(ErrorCode.UserCanceled, "用户已经关闭ActionClient");
            action.End();
            return;
        }
        _SlotQueue.Enqueue(new(action, param, showLoading));
        if (showLoading)
            _ShowLoadingCount++;
        if (ActionQueuePaused)
            _Logger.Warn("{1} 排队, bShowLoading={3} Queue暂停，共 [{4}]。N#{0}", SeqId, action.TitleEx, action.Title, showLoading, _SlotQueue.Count);
        else
            _Logger.Trace("{1} 排队, bShowLoading={3}, Queue [{4}] N#{0}", SeqId, action.TitleEx, action.Title, showLoading, _SlotQueue.Count);
        // Does nothing while another action is current, so it only sets an idle queue going.
        StartNext();
    }

    private IEnumerable<ActionQueueSlot> Slots() => _CurrentActionSlot is { } current ? _SlotQueue.Prepend(current) : _SlotQueue;

    private string WaitingIds() => string.Join(", ", _SlotQueue.Select(static slot => slot.Action.ActionId));

    private void StartNext()
    {
        // The null test comes first because TryDequeue overwrites the slot. SendCurrent empties
        // the slot when sending throws, so the loop goes on; after a normal send it stays set and
        // the loop ends. If A can't be written and B can, A is reported and B becomes current.
        while (_CurrentActionSlot is null && _SlotQueue.TryDequeue(out _CurrentActionSlot))
            SendCurrent();
        if (_CurrentActionSlot is not null)
            return;
        Context.ShowLoading = false;
        _Logger.Trace("N#{0} 所有指令都已经发送完成。", SeqId);
    }

    private void SendCurrent()
    {
        // Stays on while any slot wants it, even one still waiting behind an action that doesn't.
        Context.ShowLoading = _ShowLoadingCount > 0;
        var slot = _CurrentActionSlot!;
        try
        {
            SendNow(slot.Action, slot.Param);
        }
        catch (Exception e)
        {
            // Those behind it can't help that its values can't be written.
            _Logger.Error(e, "{0} 无法发送 N#{1}", slot.Action.TitleEx, SeqId);
            // Comes before the callback, so an action queued there can start at once.
            Release();
            slot.Action.InvokeErrorCallback(ErrorCode.ClientException, e.Message);
            slot.Action.End();
        }
    }

    private void Release()
    {
        // Clearing the slot below keeps it from being counted down twice.
        if (_CurrentActionSlot is { ShowLoading: true })
            _ShowLoadingCount--;
        _CurrentActionSlot = null;
    }

    private void FinishCurrent()
    {
        // StartNext would do nothing while the slot is still set.
        Release();
        StartNext();
    }

    private void OnCurrentActionFailed(GameAction action, ErrorCode errorCode, string errorMsg)
    {
        // A late failure, such as one after ClearActionQueue, must not release or pause the action
        // that is current now.
        if (action.ActionQueueSlot != _CurrentActionSlot)
        {
            _Logger.Warn("被抛弃的Action失败，回调略过。N#{0} S#{1} Action Error: {2} [{3}]-[{4}]，", SeqId, SockSeqId, action.TitleEx, errorCode, errorMsg);
            action.End();
            return;
        }
        var goesOn = action.ErrorCallback is not null;
        _Logger.WarnOrError(!ActionClientConfig.LogActionErrorAsError, "[{3}]-[{4}] Action Error: {2} {5}..ම..N#{0} S#{1}ඉ",
            SeqId, SockSeqId, action.TitleEx, errorCode, errorMsg, goesOn ? "继续下一个" : "暂停ActionQueue");
        if (!goesOn)
        {
            _Logger.Warn("ActionQueue暂停，调用缺省错误处理函数。待发送 {1} 个。N#{0} {2}", SeqId, QueuedCount, GetQueueTitles());
            // The slot is kept and the action not ended, so that ResumeActionQueue can send the
            // same one again.
            ActionQueuePaused = true;
            TryEnvokeDefaultErrorHandler(action, errorCode, errorMsg);
            return;
        }
        // The slot is free before the callback runs, so the callback may itself queue and start an
        // action; StartNext below then leaves that one alone.
        Release();
        action.InvokeErrorCallback(errorCode, errorMsg);
        action.End();
        StartNext();
    }
}
