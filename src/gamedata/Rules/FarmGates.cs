using System.Globalization;

namespace RV58.Server.Shared;

/// <summary>Which dungeons a player may enter. Those that no floor of the main road mentions are open to all.</summary>
public static class FarmGates
{
    private static IEnumerable<InfiniteFloorBean> Floors => ConfigTable.GetAll<InfiniteAreaBean>().SelectMany(area => area.Floors ?? []);

    public static bool IsFarmOpen(this GameData data, string id) =>
        data.UnLockedFarmBoss.Contains(id) || !Floors.Any(floor => floor.ShowFarmBoss == id || floor.UnlockFarmBoss == id);

    /// <summary>The player has passed a floor that shows it, and may open it with key pieces.</summary>
    public static bool IsFarmFound(this GameData data, string id) =>
        Floors.Any(floor => floor.ShowFarmBoss == id && int.TryParse(floor.Id, CultureInfo.InvariantCulture, out var number) && number < data.CurrentInfiniteTowerFloorId);
}
