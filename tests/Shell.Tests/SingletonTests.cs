/*
 * Checks how SingletonMB finds, makes and replaces its one instance, and how delayed calls follow
 * game time, real time and the life of their behaviour. Each test makes its own game, and Lamp
 * adds nothing to the singleton it is derived from.
 */
namespace Shell.Tests;

public sealed class SingletonTests
{
    [Fact]
    public void There_is_one_and_a_destroyed_one_is_replaced()
    {
        using var game = new TestGame();
        var first = Lamp.Instance;
        Assert.Same(first, Lamp.Instance);
        Assert.Equal($"(singleton) {typeof(Lamp)}", first.Owner.Name);
        Assert.True(game.World.Scenes.IsKept(first.Owner));
        Assert.Throws<Exception>(() => new Lamp());

        first.Owner.Destroy();
        game.Step();
        Assert.True(Lamp.IsDestroy());
        Assert.NotSame(first, Lamp.Instance);
    }

    [Fact]
    public void The_one_in_a_scene_is_taken_even_while_it_sleeps()
    {
        using var game = new TestGame();
        // The shelf is inactive before the lamp is added, so Instance has to find a sleeping
        // object and not make a second one.
        var shelf = new SceneObject("shelf") { Active = false };
        var lamp = shelf.Add<Lamp>();
        Assert.Same(lamp, Lamp.Instance);
        Assert.Equal("shelf", lamp.Owner.Name);
    }

    [Fact]
    public void Delayed_calls_wait_for_their_time_and_end_with_their_behaviour()
    {
        using var game = new TestGame();
        var calls = new List<string>();
        var behaviour = KXUtilsEx.CreateAlwayMB<Lamp>("lamp");
        KXUtilsEx.CallWithDelay(() => calls.Add("next frame"), 0, false);
        KXUtilsEx.CallWithDelay(() => calls.Add("real time"), 0.5f, true);
        KXUtilsEx.CallWithDelay(() => calls.Add("game time"), 0.5f, false);
        KXUtilsEx.CallWithDelay(behaviour, () => calls.Add("never"), 0.5f, true);
        // A null call is accepted and adds nothing.
        KXUtilsEx.CallWithDelay(null, 0, false);
        Assert.Empty(calls);
        game.Step(2);
        Assert.Equal(["next frame"], calls);

        behaviour.Owner.Destroy();
        // With a scale of 0 game time stands still, so 60 frames bring only "real time". "game
        // time" needs 60 more at a scale of 1, and "never" is gone with its behaviour.
        game.World.Time.Scale = 0;
        game.Step(60);
        Assert.Equal(["next frame", "real time"], calls);
        game.World.Time.Scale = 1;
        game.Step(60);
        Assert.Equal(["next frame", "real time", "game time"], calls);
    }

    private sealed class Lamp : SingletonMB<Lamp, Lamp>;
}
