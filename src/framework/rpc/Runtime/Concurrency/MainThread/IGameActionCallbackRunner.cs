namespace KXFrameWork.Interface.IOC;

/// <summary>When the callbacks of the action protocol run. Without one they run at once.</summary>
public interface IGameActionCallbackRunner : ISolo
{
    void Schedule(Action<Dictionary<object, object>> callback, Dictionary<object, object> result);
}
