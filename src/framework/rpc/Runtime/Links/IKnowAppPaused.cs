namespace KXFrameWork.Interface.IOC;

public interface IKnowAppPaused : ISolo
{
    /// <summary>The player is elsewhere.</summary>
    bool AppPaused { get; }

    bool AppLostFocus { get; set; }

    /// <summary>Both, for the log lines of links.</summary>
    string AppPauseFocusInfo { get; }
}
