namespace K7.GameMap;

/// <summary>What scripts have the game do that takes time.</summary>
public static class ScriptWaits
{
    private static int waiting, asking, age;

    /// <summary>The player reads, or chooses.</summary>
    public static bool IsAsking => asking > 0;

    /// <summary>Something will call a script back.</summary>
    public static bool IsWaiting => waiting > 0;

    /// <summary>Something has begun; the script has been called back when the answer is disposed.</summary>
    /// <param name="asksPlayer">It ends when he wants it to.</param>
    public static IDisposable Begin(bool asksPlayer) => new Wait(asksPlayer ? 1 : 0);

    /// <summary>No script is there any more that could be called back.</summary>
    internal static void Forget()
    {
        age++;
        waiting = asking = 0;
    }

    private sealed class Wait : IDisposable
    {
        private readonly int born = age, asks;

        public Wait(int asks)
        {
            this.asks = asks;
            waiting++;
            asking += asks;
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
