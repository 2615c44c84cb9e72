namespace KXFrameWork.Rpc.Sample;

/// <summary>What the demo service takes for a login. Without a setting nobody outside this process knows it.</summary>
public static class DemoLogin
{
    public static string DemoLoginPassword { get; set; } = Setting(nameof(DemoLoginPassword));

    /// <summary>What a login brings, and stands for it in later connections.</summary>
    public static string DemoLoginToken { get; set; } = Setting(nameof(DemoLoginToken));

    private static string Setting(string name) => AppConfigLoader.SafeLoadAppConfig("Demo." + name, null) ?? Guid.NewGuid().ToString("N");
}
