namespace MLib;

public static class ConsoleSyncObjHolder
{
    /// <summary>Held for one line, so that its colour and its text stay together.</summary>
    public static readonly object The = new();
}
