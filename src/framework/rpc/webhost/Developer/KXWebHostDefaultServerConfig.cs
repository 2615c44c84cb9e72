using System.Net;
using System.Security.Cryptography.X509Certificates;

namespace KXFrameWork.WebHost;

public static class KXWebHostDefaultServerConfig
{
    public static bool Https { get; set; }

    /// <summary>For HTTPS. Null is the one that the platform has for developers.</summary>
    public static X509Certificate2? Certificate { get; set; }

    /// <summary>Where it listens: only on this machine, unless the setting "WebHost.Address" names another address of it, or 0.0.0.0 for all.</summary>
    public static IPAddress Address
    {
        get => field ?? (IPAddress.TryParse(AppConfigLoader.SafeLoadAppConfig("WebHost.Address", null), out var address) ? address : IPAddress.Loopback);
        set;
    }

    /// <summary>What calls have to bring with them; without one nobody can call. The setting "WebHost.AccessKey" unless it is set here.</summary>
    public static string? AccessKey { get => field ?? AppConfigLoader.SafeLoadAppConfig("WebHost.AccessKey", null); set; }
}
