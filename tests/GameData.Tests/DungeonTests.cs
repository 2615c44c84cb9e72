/*
 * Checks which dungeons are open for a new player and for a save with progress. Progress is set
 * directly on the player's data, and OpenEarnedFarms then turns it into unlocked dungeons.
 */
namespace GameDataTests;

/// <summary>Who may enter which dungeon.</summary>
public sealed class DungeonTests
{
    private readonly GameData data = GameRows.NewPlayer();

    /// <summary>
    /// Evaluated anew at each read, in the order of the table, so it shows the state after the
    /// latest change.
    /// </summary>
    private string[] Open => [.. ConfigTable.GetAll<FarmFieldBean>().Select(farm => farm.id!).Where(data.IsFarmOpen)];

    [Fact]
    public void A_new_player_enters_none_and_knows_how_each_opens()
    {
        data.OpenEarnedFarms();
        Assert.Empty(Open);
        Assert.All(ConfigTable.GetAll<FarmFieldBean>(), farm => Assert.NotNull(FarmGates.HowFarmOpens(farm.id!)));
        Assert.Equal("在行侠《伥怪疑云》中走完第三回合", FarmGates.HowFarmOpens("wulin_2"));
    }

    /// <summary>The first evening reaches the first dungeon with equipment.</summary>
    [Fact]
    public void A_save_from_before_has_what_its_player_earned()
    {
        data.InfiniteFloorIndex = 8;
        data.RoguelikeData.Achievement["changguai_1"] = "1";
        data.FirstPassFarmBoss.Add("luhuo_1");
        // The second run must add nothing; the count below would exceed the open dungeons if
        // entries were doubled.
        for (var time = 0; time < 2; time++)
            data.OpenEarnedFarms();
        Assert.Equal(["wulin_1", "wulin_2", "luhuo_1", "qianzhuang_1", "yitai_1"], Open);
        Assert.Equal(Open.Length, data.UnLockedFarmBoss.Count);
    }
}
