using System.Text;
using NLog;
using NLog.Config;
using NLog.LayoutRenderers;

namespace KXFrameWork.Common;

/// <summary>The folder of the log files.</summary>
[LayoutRenderer("log_path_mw")]
[ThreadAgnostic]
public sealed class LogPathLayoutRendererMW : LayoutRenderer
{
    private string path = "";

    protected override void InitializeLayoutRenderer()
    {
        path = XmlLogConfigFile.Folder;
        Mini.Info(XmlLogConfigFileHelper.EnableInnerLog, "XmlLog的日志目录：[{0}]", path);
    }

    protected override void Append(StringBuilder builder, LogEventInfo logEvent) => builder.Append(path);
}
