namespace KXFrameWork.Rpc;

/// <summary>A service with something left to do after a method has run.</summary>
public interface INeedCleanUp
{
    /// <returns>What the caller gets.</returns>
    KXNullable<object> CleanUp(KXNullable<object> result);
}
