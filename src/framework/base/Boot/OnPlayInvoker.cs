namespace KXFrameWork.Common;

/// <summary>Runs something at every start of play, the one that may be under way included.</summary>
public static class OnPlayInvoker
{
    public static void DoIfPlayAndRegister(Action action)
    {
        if (PlayStatusHelper.Playing)
            action();
        ApplicationEventHub.OnStartPlay += action;
    }

    public static void DoNowAndRegister(Action action)
    {
        action();
        ApplicationEventHub.OnStartPlay += action;
    }
}
