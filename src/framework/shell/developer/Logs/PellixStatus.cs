namespace KXFrameWork.Common;

public static class PellixStatus
{
    /// <summary>The log agent has begun to work.</summary>
    public static bool Touched { get; internal set; }

    public static bool Cold => !Touched;
}
