namespace KXFrameWork.Common;

/// <summary>Shows a global string on the console for a second, now and in each session of play.</summary>
internal sealed class GlobalDemo(string name, string line)
{
    private readonly InterlockedFlag begun = new();
    private int made;

    public void Do(Action<Func<string>> set, Func<string?> read)
    {
        Mini.ThrowIfFalse(begun.TrySetFlag(), "程序编写错误，" + name + ".Demo不能重入");
        set(() => Mini.GetPoet(made++));
        OnPlayInvoker.DoNowAndRegister(() => Task.Run(async () =>
        {
            for (var i = 0; i < 10; i++)
            {
                await Task.Delay(100).ConfigureAwait(false);
                Mini.Info(line, read());
            }
        }).CatchAndLog());
    }
}
