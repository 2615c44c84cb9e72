namespace KXFrameWork.Common;

public static class KXBootRuntimeSummaryBooted
{
    /// <summary>The framework is up.</summary>
    public static event Action? OnBooted;

    internal static void Raise() => OnBooted?.Invoke();
}
