using System.Globalization;

namespace MLib;

/// <summary>Gives the calling thread the culture of China for a <c>using</c> block, so that texts sort as they do there.</summary>
public sealed class CNCultureSet : IDisposable
{
    private CultureInfo? before;

    private CNCultureSet() { }

    /// <summary>Never fails; where the system has no such culture, a line in the log says so.</summary>
    public static CNCultureSet Create()
    {
        var scope = new CNCultureSet();
        if (CultureInfo.CurrentCulture.LCID == Mini.CultureInfoZhCN?.LCID)
            Mini.Warn("当前语言为 [{0}]", CultureInfo.CurrentCulture.ToStrG());
        else if (Mini.CultureInfoZhCN is { } chinese)
        {
            scope.before = CultureInfo.CurrentCulture;
            Set("设置语言为 [{0}]", chinese);
        }
        else
            Mini.Error("当前系统没有Zh-Cn语言包");
        return scope;
    }

    public void Dispose()
    {
        if (before is not null)
            Set("恢复语言为 [{0}]", before);
    }

    private static void Set(string message, CultureInfo culture)
    {
        CultureInfo.CurrentCulture = culture;
        Mini.Warn(message, culture.ToStrG());
    }
}
