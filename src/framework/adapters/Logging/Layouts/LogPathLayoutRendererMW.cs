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
    private readonly string path = XmlLogConfigFile.Folder;

    /// <summary>
    /// Asks for the folder at once. The package initializes layouts with the first line, and then holds locks that the application
    /// may need to answer.
    /// </summary>
    public LogPathLayoutRendererMW()
    {
        Mini.Info(XmlLogConfigFileHelper.EnableInnerLog, "XmlLog的日志目录：[{0}]", path);
    }

    protected override void Append(StringBuilder builder, LogEventInfo logEvent) => builder.Append(path);
}
