namespace KXFrameWork.Common;

public static class SoloStatus<T>
{
    /// <summary>The slot has its service. Asking this makes nothing.</summary>
    public static bool Hot { get; set; }

    public static bool Cold => !Hot;
}
