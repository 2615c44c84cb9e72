using System.Globalization;

namespace RV58.Server.Shared;

/// <summary>Which dungeons a player may enter. Floors of the main road and goals of journeys open them; those that none of them mentions are open to all.</summary>
public static class FarmGates
{
    private static IEnumerable<(RecordBean Journey, RoguelikeAchievement Goal)> Goals =>
        ConfigTable.GetAll<RecordBean>().SelectMany(journey => (journey.achievements ?? []).Select(goal => (journey, goal)));

    public static bool IsFarmOpen(this GameData data, string id) => data.UnLockedFarmBoss.Contains(id) || HowFarmOpens(id) is null;

    /// <summary>The player has passed a floor that shows it, and may open it with key pieces.</summary>
    public static bool IsFarmFound(this GameData data, string id) => InfiniteAreaBean.AllFloors().Any(floor => floor.ShowFarmBoss == id && data.HasPassed(floor));

    /// <summary>
    /// Opens what the player has earned until now. Who earned it before the rows said so gets it, too, and nobody loses a dungeon where he has won.
    /// </summary>
    public static void OpenEarnedFarms(this GameData data)
    {
        var earned = InfiniteAreaBean.AllFloors().Where(data.HasPassed).Select(floor => floor.UnlockFarmBoss)
            .Concat(Goals.Where(goal => data.RoguelikeData.Achievement.ContainsKey($"{goal.Journey.key}_{goal.Goal.id}")).Select(goal => goal.Goal.unlockfarm))
            .Concat(data.FirstPassFarmBoss);
        foreach (var id in earned.ToList())
            if (!string.IsNullOrEmpty(id) && !data.UnLockedFarmBoss.Contains(id))
                data.UnLockedFarmBoss.Add(id);
    }

    /// <summary>What the player has to do before he may open it, or enter: "通关主线1-7". Null when it is open to all.</summary>
    public static string? HowFarmOpens(string id)
    {
        if (InfiniteAreaBean.AllFloors().FirstOrDefault(floor => floor.ShowFarmBoss == id || floor.UnlockFarmBoss == id) is { } floor)
            return $"通关主线{floor.AreaId}-{floor.AreaIndex}";
        return Goals.FirstOrDefault(goal => goal.Goal.unlockfarm == id) is { Journey: { } journey, Goal: { } goal } ? $"在行侠《{journey.showname}》中{goal.desc}" : null;
    }

    public static bool HasPassed(this GameData data, InfiniteFloorBean floor) =>
        int.TryParse(floor.Id, CultureInfo.InvariantCulture, out var number) && number < data.CurrentInfiniteTowerFloorId;
}
