using System.Globalization;

namespace K7.BattleSystem;

/// <summary>Tells the story of a battle, line by line, to whoever listens.</summary>
public static class BattleLogger
{
    public delegate void OnGameInfo(string line);

    public static event OnGameInfo? onGameInfo;

    /// <summary>Somebody listens, so that a line is worth its making.</summary>
    public static bool IsHeard => onGameInfo is not null;

    /// <summary>An editor finds both of its files empty; elsewhere there are none.</summary>
    public static void Init()
    {
        if (!PlatformAware.IsEditor)
            return;
        File.WriteAllBytes("__GameLog.txt", []);
        File.WriteAllBytes("__CardLog.txt", []);
    }

    public static void GameInfo(string formatString, params ReadOnlySpan<object?> objs) =>
        onGameInfo?.Invoke(string.Format(CultureInfo.InvariantCulture, formatString, objs));

    /// <summary>What happens to the cards is kept nowhere.</summary>
    public static void CardInfo(DateTime serverTime, string formatString, params ReadOnlySpan<object?> objs) { }
}
