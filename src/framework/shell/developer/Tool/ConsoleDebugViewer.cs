namespace KXFrameWork.Common;

public sealed class ConsoleDebugViewer : SingletonI<ConsoleDebugViewer, IDebugViewer>, IDebugViewer
{
    public void Log(int level, string? msg, string? stackTrace)
    {
        if ((KXLogLevel)level >= KXLogLevel.Error)
        {
            Mini.Error(stackTrace.Visible() ? msg + "\r\n" + Marked(stackTrace) : msg ?? "");
            return;
        }
        foreach (var line in (Marked(msg) ?? "").Split("\r\n"))
        {
            if ((KXLogLevel)level == KXLogLevel.Warn)
                Mini.Warn(line);
            else
                Mini.Info(line);
        }
    }

    /// <summary>Marks lines, so that they can be told from the tool's own.</summary>
    private static string? Marked(string? text)
    {
        if (text.EndsWithG("\r\n"))
            text = text[..^2];
        return text.Visible() ? "$$ " + string.Join("\r\n$$ ", text.ReplaceLineEndings("\n").Split('\n')) : text;
    }
}
