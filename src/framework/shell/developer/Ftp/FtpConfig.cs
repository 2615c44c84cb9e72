using System.Net;

namespace KXFrameWork.Common;

/// <summary>Settings of a developer's device. Without a login there are no file servers.</summary>
internal static class FtpConfig
{
    /// <summary>"Ftp.User" and "Ftp.Password".</summary>
    public static NetworkCredential? Login
    {
        get => field ?? (Setting("Ftp.User") is { Length: > 0 } user && Setting("Ftp.Password") is { Length: > 0 } password ? new(user, password) : null);
        set;
    }

    /// <summary>Only this machine, unless the setting "Ftp.Address" names another address of it, or 0.0.0.0 for all.</summary>
    private static IPAddress Address => IPAddress.TryParse(Setting("Ftp.Address"), out var address) ? address : IPAddress.Loopback;

    /// <param name="ip">"all" leaves it to the settings.</param>
    public static FtpServer Start(string root, int port, string ip, Action<Exception> onError) => new(
        new(root), IPAddress.TryParse(ip, out var address) ? address : Address, port,
        Login ?? throw new InvalidOperationException("没有配置Ftp.User和Ftp.Password，FTP服务器不启动"), onError);

    private static string? Setting(string key) => AppConfigLoader.SafeLoadAppConfig(key, null);
}
