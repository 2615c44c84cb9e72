namespace KXFrameWork.Common;

/// <summary>A thread that is counted under its name. What its body throws is logged.</summary>
public sealed class KXThread
{
    public KXThread(string name, Action action) : this(name, background: false, action) { }

    /// <param name="background">The process doesn't wait for it to end.</param>
    public KXThread(string name, bool background, Action action)
    {
        if (name is null)
            throw new ArgumentNullException("KXThread(name)");
        Thread = new Thread(new ThreadStart(KXThreadWrapper.Wrap(action, name))) { IsBackground = background };
    }

    public Thread Thread { get; }
    public ThreadState ThreadState => Thread.ThreadState;

    public void Start() => Thread.Start();
}
