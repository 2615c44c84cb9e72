namespace KXFrameWork.Common;

/// <summary>What the program's settings say about services. A program without settings has none of them.</summary>
internal static class ServiceSettings
{
    private const string DisableUpload = "Basalt.DisableKXMethodStringRegister";

    private static readonly string enabled = Read("Tolvar.EnabledTypes");
    private static readonly string excluded = Read("Tolvar.ExcludedTypes");
    private static readonly InterlockedFlag told = new();

    public static bool UploadDisabled =>
        TolvarConfig.DisableKXMethodStringRegister || KXRuntimeOptions.Has(DisableUpload, false)
        || (bool.TryParse(Read(DisableUpload), out var disabled) && disabled);

    /// <summary>Whether a service that is disabled by default is named among those to be enabled.</summary>
    public static bool IsEnabled(Type type)
    {
        if (enabled.Visible() && told.TrySetFlag())
            TolvarCenterDefault.Logger.Info("强制启用的Service: [{0}]", enabled);
        return enabled.Contains(type.GetSourceName(), StringComparison.Ordinal);
    }

    public static bool IsExcluded(Type type) => excluded.Contains(type.GetSourceName(), StringComparison.Ordinal);

    private static string Read(string key) => Mini.DefaultOnException("", () => AppConfigLoader.SafeLoadAppConfig(key, ""));
}
