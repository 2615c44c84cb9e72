namespace KXFrameWork.Common;

public static class GameUserNameHolder
{
    /// <summary>The player who is logged in; empty before.</summary>
    public static string UserName { get; set; } = "";
}
