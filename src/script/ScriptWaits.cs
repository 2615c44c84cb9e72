namespace K7.GameMap;

/// <summary>
/// What scripts have the game do that takes time, or that the player sees. A story has a few such things at once; one that asks for more
/// would bury the player in windows.
/// </summary>
public static class ScriptWaits
{
    private const int MostAtOnce = 16, MostInARow = 200, LongStory = 40;

    private static int waiting, asking, inARow, asked, age;
    private static long frame;

    /// <summary>The player reads, or chooses.</summary>
    public static bool IsAsking => asking > 0;

    /// <summary>He may have had enough of it by now.</summary>
    public static bool IsLong => asked > 0 && asked % LongStory == 0;

    /// <summary>Something will call a script back.</summary>
    public static bool IsWaiting => waiting > 0;

    /// <summary>One more thing that isn't waited for.</summary>
    /// <param name="keepsBusy">The player can do nothing else meanwhile.</param>
    /// <exception cref="InvalidOperationException">There were too many since the last line.</exception>
    public static void Count(bool keepsBusy = false)
    {
        Pause();
        inARow += keepsBusy ? 10 : 1;
        if (inARow > MostInARow)
            throw new InvalidOperationException("The script doesn't come to an end");
    }

    /// <summary>Something has begun; the script has been called back when the answer is disposed.</summary>
    /// <param name="asksPlayer">It ends when he wants it to, so there may be any number, one after the other.</param>
    /// <exception cref="InvalidOperationException">Too much waits already.</exception>
    public static IDisposable Begin(bool asksPlayer)
    {
        if (waiting >= MostAtOnce)
            throw new InvalidOperationException("The script waits for too much at once");
        Pause();
        return new Wait(asksPlayer);
    }

    /// <summary>No script is there any more that could be called back.</summary>
    internal static void Forget()
    {
        age++;
        waiting = asking = inARow = asked = 0;
    }

    /// <summary>The game starts a script. Whatever the last one did is over, unless it still waits.</summary>
    internal static void BeginAnew()
    {
        if (waiting == 0)
            inARow = asked = 0;
    }

    private static void Pause()
    {
        var now = World.Current.Time.Frame;
        if (now != frame)
            BeginAnew();
        frame = now;
    }

    private sealed class Wait : IDisposable
    {
        private readonly int born = age, asks;

        public Wait(bool asksPlayer)
        {
            asks = asksPlayer ? 1 : 0;
            waiting++;
            asking += asks;
            asked += asks;
            if (asksPlayer)
                inARow = 0;
        }

        public void Dispose()
        {
            if (born != age)
                return;
            waiting--;
            asking -= asks;
        }
    }
}
