namespace KXFrameWork.Scut;

/// <summary>Makes actions by their ids. A program's own are found by their names.</summary>
public static class ActionFactory
{
    private const string Missing = "无法创建实例。无法找到类型 [{0}]";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Scut");

    /// <summary>Null for an id that has none: nobody looks for it again.</summary>
    private static readonly Dictionary<int, Type?> _ActionTypeDict = [];

    /// <summary>In place of the one that had this id.</summary>
    public static void RegisterOverrideAction<T>(int actionID) where T : GameAction, new()
    {
        lock (_ActionTypeDict)
            _ActionTypeDict[actionID] = typeof(T);
    }

    /// <param name="callBack">Null leaves the action its own.</param>
    /// <param name="errorCallback">Null leaves the action its own.</param>
    /// <param name="timeout">In milliseconds; -1 leaves it to the action.</param>
    public static GameAction Create(
        int actionId, Action<Dictionary<object, object?>>? callBack, Action<ErrorCode, string>? errorCallback,
        IActionClientContext settings, IScutSocketOptionsDevOnly socketOpts, int timeout)
    {
        var name = settings.ActionTypeFormat.f(actionId);
        Type? type;
        lock (_ActionTypeDict)
            if (!_ActionTypeDict.TryGetValue(actionId, out type))
                _ActionTypeDict[actionId] = type = settings.ActionAssembly.GetType(name);
        if (type is null)
            throw new ArgumentException(Missing.f(name));
        GameAction action;
        try
        {
            action = (GameAction)Activator.CreateInstance(type)!;
        }
        catch (Exception e)
        {
            logger.Error(e, "无法创建类型 [{0}]", type);
            throw new ArgumentException(Missing.f(type), type.Name, e);
        }
        action.Callback = callBack ?? action.Callback;
        action.ErrorCallback = errorCallback ?? action.ErrorCallback;
        (action.Settings, action.SocketOpts, action.TimeoutMSForced) = (settings, socketOpts, timeout);
        return action;
    }
}
