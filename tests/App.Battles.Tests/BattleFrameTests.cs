using K7.BattleGUI;

namespace QinglanValley.Tests;

/// <summary>What the frames of a fight take.</summary>
[Collection(WholeGame.Tests)]
public sealed class BattleFrameTests(WholeGame game)
{
    /// <summary>The first time shows each letter and each effect once.</summary>
    [Fact]
    public void A_fight_makes_no_garbage_between_two_syncs()
    {
        // It would be part of each frame.
        game.Clock.StandsStill = true;
        try
        {
            Play();
            Assert.Empty(Play());
        }
        finally
        {
            game.Clock.StandsStill = false;
        }
        Assert.Empty(game.Errors);
    }

    /// <returns>The frames without news that allocated something, and how much.</returns>
    private List<(int Frame, long Bytes)> Play()
    {
        game.Clear();
        var battle = new RecordedBattle(seed: 2, mostSeconds: 50);
        var screen = battle.Show(game.World);
        var wasteful = new List<(int, long)>(10_000);
        var frame = 0;
        for (; !battle.IsOver; frame++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.World.Step();
            var made = GC.GetAllocatedBytesForCurrentThread() - before;
            if (made > 0 && battle is { HasBegun: true, HasNews: false })
                wasteful.Add((frame, made));
        }
        Assert.True(frame > 2000 && screen.RoleInfoDic.Values.Count(role => role.IsSummon) > 3, "Nobody was summoned");
        return wasteful;
    }
}
