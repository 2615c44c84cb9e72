using Corvane.ResourceManager;
using Engine;
using K7.BattleGUI;

namespace App.Battles.Tests;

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

    /// <summary>Whoever had one before gave it his colour, his size and his place in time.</summary>
    [Fact]
    public void Effects_that_were_used_before_are_as_fresh_as_new_ones()
    {
        Play(seconds: 15);
        var (used, assets) = (0, game.World.Assets);
        foreach (var template in assets.Keys.Where(static key => key.Contains("/BattleEffects/", StringComparison.Ordinal)).Select(key => assets.Get<SceneObject>(key)!))
        {
            used += ResourceLoader.GetOrAdd(template).Cached;
            var (copy, fresh) = (ResourceLoader.Spawn(template)!, template.Instantiate());
            Assert.Equal(Describe(fresh), Describe(copy));
            ResourceLoader.DespawnOrDestory(copy);
            fresh.Destroy();
        }
        Assert.True(used > 10, "None was used");

        static IEnumerable<string> Describe(SceneObject effect) =>
            from particles in effect.AllBelow<ParticleSystem>(includeInactive: true)
            select $"{particles.IsActive} {particles.IsPlaying} {particles.Count} {particles.Seed} {particles.Transform.WorldScale} {string.Join(' ', particles.Colors)}";
    }

    /// <returns>The frames without news that allocated something, and how much.</returns>
    private List<(int Frame, long Bytes)> Play(float seconds = 50)
    {
        game.Clear();
        var battle = new RecordedBattle(seed: 2, mostSeconds: seconds);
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
        Assert.True(seconds < 50 || screen.RoleInfoDic.Values.Count(role => role.IsSummon) > 3, "Nobody was summoned");
        // Nothing comes from a battle that is over, and its screen would go on waiting for it.
        screen.Owner.Destroy();
        return wasteful;
    }
}
