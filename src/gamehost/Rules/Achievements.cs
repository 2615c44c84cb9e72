namespace GameHost.Rules;

internal static class Achievements
{
    /// <summary>Adds to what the player has done, by the name that achievements give it.</summary>
    public static void Count(this GameData data, string name, long count = 1)
    {
        if (count > 0)
            data.AchievementCounter[name] = Sums.Add(data.AchievementCounter.ValueOr(name, 0), count);
    }
}
