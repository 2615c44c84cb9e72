using System.Diagnostics;

namespace KXFrameWork.Common;

public static class ToolsB
{
    /// <summary>Shows a page in the player's browser. An address of another kind could start a program, so nothing happens.</summary>
    public static bool openCommentUrl(string url)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out var page) && page.Scheme is "https" or "http")
            Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true })?.Dispose();
        return false;
    }
}
