using System.Globalization;
using System.Text;
using NLog;
using NLog.LayoutRenderers;

namespace KXFrameWork.Common;

/// <summary>The frame in which a line was written, after an F; after an f the last one, for lines of other threads.</summary>
[LayoutRenderer("framecount_mw")]
public sealed class FrameCountLayoutRendererMW : LayoutRenderer
{
    private const int Shown = 100000;

    protected override void Append(StringBuilder builder, LogEventInfo logEvent)
    {
        if (PlatformAware.NoEngineContext)
            return;
        if (MLibMin.MLibBasicSupport.FrameCount is >= 0 and var frame)
            builder.Append(CultureInfo.InvariantCulture, $"F{frame % Shown:D5} ");
        else if (KXLogManagerALogImplConfig.FrameCountFailBack is { } last)
            builder.Append(CultureInfo.InvariantCulture, $"f{last % Shown:D5} ");
        else
            builder.Append(' ', 7);
    }
}
