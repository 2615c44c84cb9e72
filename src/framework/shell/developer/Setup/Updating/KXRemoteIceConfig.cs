namespace KXFrameWork.Common;

/// <summary>Where the remote configuration comes from. The boot takes both addresses from the program.</summary>
public static class KXRemoteIceConfig
{
    static KXRemoteIceConfig()
    {
        if (ConfigURL4DeviceUD.Visible())
            Mini.Warn("本机使用了自定义的远程配置URL [{0}]", ConfigURL4DeviceUD);
    }

    /// <summary>For all devices.</summary>
    public static string? ConfigURL { get; set; }

    /// <summary>For this one, whose id takes the place of {0}.</summary>
    public static string? ConfigURL4Device { get; set; }

    /// <summary>A developer's own.</summary>
    public static string? ConfigURL4DeviceUD { get; } = KXRuntimeOptions.ReadOrDefault("RemoteConfigUrl.txt", null);

    public static string? ConfigURL4DeviceUsing => ConfigURL4DeviceUD.Visible() ? ConfigURL4DeviceUD : ConfigURL4Device;
}
