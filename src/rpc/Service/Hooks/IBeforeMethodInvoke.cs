namespace KXFrameWork.Rpc;

/// <summary>A service that can answer calls in place of their methods.</summary>
public interface IBeforeMethodInvoke
{
    /// <returns>With Skip, the rest is the answer and the method doesn't run.</returns>
    (bool Skip, KXNullable<object> Result, Dictionary<string, object?>? Extras) BeforeMethodInvoke();
}
