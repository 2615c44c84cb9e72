namespace KXFrameWork.Common;

/// <summary>Counts how often the program was started here.</summary>
[KXInitOnBoot(1024), KXExcludeFromScan]
public static class AppRunCountHolder
{
    private const string Key = "KXEngineEnv.GameStartCount";

    /// <summary>1 at the first start; 0 until it is known.</summary>
    public static int Value { get; private set; }

    public static void Do() => OnPlayInvoker.DoIfPlayAndRegister(static () =>
    {
        var preferences = World.Current.Preferences;
        Value = preferences.GetInt(Key, 1);
        preferences.Set(Key, Value + 1);
    });
}
