namespace KXFrameWork.Common;

/// <summary>Sets static members up now and again for each session of play, and takes them down between two.</summary>
public sealed class StaticMemberCreateHelper
{
    private StaticMemberCreateHelper() { }

    public static StaticMemberCreateHelper Create(Action setup, Action tireDown)
    {
        setup();
        ApplicationEventHub.OnPlayModeBooted += setup;
        ApplicationEventHub.OnExitEditMode += tireDown;
        return new();
    }
}
