using System.Text;
using NLog;
using NLog.Config;
using NLog.LayoutRenderers;

namespace KXFrameWork.Common;

/// <summary>How often the program has been started; nothing in the editor.</summary>
[LayoutRenderer("appruncount")]
[ThreadAgnostic]
public sealed class AppRunCountLayoutRendererMW : LayoutRenderer
{
    protected override void Append(StringBuilder builder, LogEventInfo logEvent)
    {
        var context = XmlLogCoreContext.TheOne;
        if (!context.IsEditor)
            builder.Append(context.AppRunCount);
    }
}
