using System.Collections;

namespace KXFrameWork.Common;

/// <summary>Calls back one frame later, with what the caller knew.</summary>
public sealed class KXActionCallMB : SingletonMB<KXActionCallMB, KXActionCallMB>
{
    public static void InvokeCall(Action<Dictionary<object, object>> callback, Dictionary<object, object> state)
    {
        Instance.StartRoutine(Later());

        IEnumerator Later()
        {
            yield return null;
            callback(state);
        }
    }
}
