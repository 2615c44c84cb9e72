namespace KXFrameWork.Scut;

// What a reply sets off. Whatever the program's callbacks throw ends here.
public abstract partial class GameAction
{
    private Dictionary<object, object?> _Result = [];

    /// <summary>Hears of every reply that could be read: whether the action had been sent, its id, and the result.</summary>
    public static Action<bool, int, Dictionary<object, object?>>? OnReceiveAction { get; set; }

    internal bool TryDecodePackage(NetReader reader)
    {
        var decoded = Try("Action {0} DecodePackage exception.", () =>
        {
            using (reader)
                DecodePackage(reader);
        }) && Try("Action {0} GetResponseData exception.", () => _Result = GetResponseData() ?? []);
        if (decoded)
            Try("Action {0} OnReceiveAction exception.", () => OnReceiveAction?.Invoke(NetSize > 0, ActionId, _Result));
        return decoded;
    }

    /// <summary>The action is over when its callback is, which may be a frame later.</summary>
    internal void InvokeCallback(int nettimeMS, double processTimeMS)
    {
        if (Callback is not { } callback)
        {
            End();
            return;
        }
        _Result[ActionNetTotalTimeKey] = nettimeMS;
        _Result[ActionServerProcessTimeKey] = processTimeMS;
        if (Solo<IGameActionCallbackRunner>.One is { } runner)
            runner.Schedule(Run, _Result!);
        else
            Run(_Result!);

        void Run(Dictionary<object, object> result)
        {
            try
            {
                callback(result!);
            }
            catch (Exception e)
            {
                _Logger.Error(e, "回调异常 Action{0} [{1}].", ActionId, Title);
            }
            End();
        }
    }

    internal void InvokeErrorCallback(ErrorCode code, string text) =>
        Try("Action {0} ErrorCallback exception.", () => ErrorCallback?.Invoke(code, text));

    internal void InvokeStoppedCallback() => Try("Action {0} OnStoppedByApp exception.", () => OnStoppedByApp?.Invoke());

    private bool Try(string complaint, Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception e)
        {
            _Logger.Error(e, complaint, ActionId);
            return false;
        }
    }
}
