namespace KXFrameWork.Scut;

internal static class Action3Config
{
    /// <summary>Log lines name the types, too.</summary>
    public static readonly bool FullMethodInContext = KXRuntimeOptions.Has("Action3FullContext");

    public static readonly bool DisableExtraMessage = KXRuntimeOptions.Has("Action3_DisableExtraMessage");
}
