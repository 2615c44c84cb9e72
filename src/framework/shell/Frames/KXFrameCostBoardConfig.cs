namespace KXFrameWork.Common;

public static class KXFrameCostBoardConfig
{
    /// <summary>Somebody wants to hear what each frame cost.</summary>
    public static bool Enabled { get; set; }
}
