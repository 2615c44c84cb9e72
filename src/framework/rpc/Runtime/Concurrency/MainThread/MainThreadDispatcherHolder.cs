/*
 * Looks the dispatcher up at each call; Post throws when there is none, and RunOrPost off the main
 * thread doesn't wait.
 */
namespace KXFrameWork.Component;

public static class MainThreadDispatcherHolder
{
    public static IMainThreadDispatcher? TheOne => The<IMainThreadDispatcher>.May;

    public static void Post(Action action) =>
        (TheOne ?? throw new Exception("编程错误：IMainThreadDispatcher没有注册")).Post(action);

    public static void RunOrPost(Action action)
    {
        if (PlatformAware.IsInMainThread)
            action();
        else
            Post(action);
    }
}
