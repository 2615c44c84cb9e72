namespace KXFrameWork.Common;

public static class ToolsB
{
    /// <summary>Shows a page in the player's browser.</summary>
    public static bool openCommentUrl(string url)
    {
        KXCommon.Open(url);
        return false;
    }
}
