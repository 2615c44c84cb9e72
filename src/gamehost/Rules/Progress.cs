namespace GameHost.Rules;

/// <summary>What a player has done, and what the host remembers of it.</summary>
internal static class Progress
{
    /// <summary>Adds to what the player has done, by the name that achievements give it.</summary>
    public static void Count(this GameData data, string name, long count = 1)
    {
        if (count > 0)
            data.AchievementCounter[name] = Sums.Add(data.AchievementCounter.ValueOr(name, 0), count);
    }

    /// <summary>A number among the player's key values; 0 when there is none.</summary>
    public static int Number(this GameData data, string key) => int.TryParse(data.GetKeyValues(key), CultureInfo.InvariantCulture, out var number) ? number : 0;
}
