using System.Globalization;
using System.Text;
using NLog;
using NLog.Config;
using NLog.LayoutRenderers;

namespace KXFrameWork.Common;

/// <summary>When the program started, for the name of its log file.</summary>
[LayoutRenderer("appstarttime_mw")]
[ThreadAgnostic]
public sealed class AppStartTimeLayoutRendererMW : LayoutRenderer
{
    private static string start = Now();

    /// <summary>Begins another file.</summary>
    public static void Reset() => start = Now();

    protected override void Append(StringBuilder builder, LogEventInfo logEvent) => builder.Append(start);

    private static string Now() => DateTime.Now.ToString("MMdd-HHmmss", CultureInfo.InvariantCulture);
}
