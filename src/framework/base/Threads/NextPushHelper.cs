namespace MLib;

/// <summary>
/// Lets others wait for the next push of data that have a version. All calls are made under the lock of the data's owner;
/// those who waited go on outside it.
/// </summary>
public class NextPushHelper(object syncObj, Func<int> versionGetter)
{
    private readonly List<Waiter> waiters = [];

    /// <summary>Completes with the version of the push.</summary>
    public Task<int> NextPushed()
    {
        CheckLock();
        var waiter = new Waiter(versionGetter());
        waiters.Add(waiter);
        return waiter.Task;
    }

    public void AfterPush()
    {
        CheckLock();
        if (waiters.Count == 0)
            return;
        var version = versionGetter();
        var kept = 0;
        for (var i = 0; i < waiters.Count; i++)
            if (Concerns(waiters[i].Since, version))
                waiters[i].SetResult(version);
            else
                waiters[kept++] = waiters[i];
        waiters.RemoveRange(kept, waiters.Count - kept);
    }

    /// <summary>Whether a push of a version is what somebody waits for who came at another one.</summary>
    private protected virtual bool Concerns(int since, int version) => true;

    private void CheckLock() =>
        Mini.ThrowIfFalse(Monitor.IsEntered(syncObj), "应用程序编写错误：NextPushHelper必须在Lock的情况下调用");

    private sealed class Waiter(int since) : TaskCompletionSource<int>(TaskCreationOptions.RunContinuationsAsynchronously)
    {
        public int Since => since;
    }
}

/// <summary>As <see cref="NextPushHelper"/>, but a push that brings no newer version than they came at wakes nobody.</summary>
public sealed class NextPushHelper0(object syncObj, Func<int> versionGetter) : NextPushHelper(syncObj, versionGetter)
{
    private protected override bool Concerns(int since, int version) => since < version;
}
