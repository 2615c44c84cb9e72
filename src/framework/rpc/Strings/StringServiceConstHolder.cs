namespace KXFrameWork.Rpc;

/// <summary>Where the string service is.</summary>
public static class StringServiceConstHolder
{
    /// <summary>This process is the string service.</summary>
    public static readonly bool IsBasaltStringService = Setting("Basalt.EnableStringService", false);

    public static readonly string StringServiceHost = IsBasaltStringService
        ? AppConfigLoader.LoadAppConfig("Basalt.MainWebSelfTestURL")
        : Setting("Basalt.StringServiceUrl", "http://127.0.0.1:12008/");

    static StringServiceConstHolder() => DefaultLogger.Booter.Debug("BasaltStringHost: [{0}]", StringServiceHost);

    public static readonly string DownLoadUrlPB = StringServiceHost + "kxs/BasaltStringService.GetPB";

    /// <summary>A program without settings has none of them.</summary>
    internal static T Setting<T>(string key, T value) where T : IParsable<T> =>
        Mini.DefaultOnException(value, () => AppConfigLoader.SafeLoadAppConfig(key, value));
}
