namespace GameHost.Rules;

/// <summary>The main road, floor by floor, and the money that gathers meanwhile.</summary>
internal static class MainRoad
{
    /// <summary>The floor before the player; null at the end of the road.</summary>
    public static InfiniteFloorBean? Next(GameData data) => Area(data.InfiniteAreaIndex)?.GetFloorByAreaIndex(data.InfiniteFloorIndex);

    /// <returns>What the floor gave.</returns>
    public static List<BonusDTO> Pass(GameData data, InfiniteFloorBean floor, Grants grants)
    {
        var given = grants.Give(data, floor.FinalBonus);
        if (Area(data.InfiniteAreaIndex)?.GetFloorByAreaIndex(data.InfiniteFloorIndex + 1) is not null)
            data.InfiniteFloorIndex++;
        else
            (data.InfiniteAreaIndex, data.InfiniteFloorIndex) = (data.InfiniteAreaIndex + 1, 1);
        Open(data);
        return given;
    }

    /// <summary>Dungeons, and whatever else opens behind a floor that is passed.</summary>
    public static void Open(GameData data)
    {
        data.OpenEarnedFarms();
        foreach (var floor in InfiniteAreaBean.AllFloors().Where(data.HasPassed))
            if (floor.WinSetKeyValues is { Length: > 0 } key && !data.HasKeyValues(key))
                data.KeyValues[key] = "1";
    }

    /// <summary>Each hour brings what the present floor is worth, as long as the pool has room.</summary>
    public static void Settle(GameData data, int hour)
    {
        hour = Calendar.LaterHour(data.LastCalcInfiniteIdleMoneyHour, hour);
        var hours = data.LastCalcInfiniteIdleMoneyHour == 0 ? 0 : hour - data.LastCalcInfiniteIdleMoneyHour;
        if (hours == 0 && data.LastCalcInfiniteIdleMoneyHour != 0)
            return;
        data.LastCalcInfiniteIdleMoneyHour = hour;
        // Beyond the last area the last floor goes on paying.
        var rate = Next(data)?.IdleMoneyPerHour ?? Area(data.InfiniteAreaIndex - 1)?.Floors?.LastOrDefault()?.IdleMoneyPerHour ?? 0;
        var room = (long)rate * KeyValuesBean.GetInt("idle_hours");
        data.InfiniteIdleMoney = (int)Math.Max(data.InfiniteIdleMoney, Math.Min(room, data.InfiniteIdleMoney + (long)rate * Math.Max(hours, 0)));
    }

    private static InfiniteAreaBean? Area(int index) => InfiniteAreaBean.Get(index.ToString(CultureInfo.InvariantCulture));
}
