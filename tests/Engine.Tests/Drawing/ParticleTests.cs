/*
 * Checks how many particles a ParticleSystem holds and where they are. Sparks makes a system with
 * its settings in place, Counts steps the world by quarter seconds and notes the number after each
 * step, and Places draws the system into a painter of its own to learn the positions.
 */
namespace Engine.Tests;

public sealed class ParticleTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    private static ParticleSystem Sparks(Action<ParticleSystem> set)
    {
        // The object stays inactive until everything is set, because a system begins as soon as it
        // is active, and its burst at time 0 would otherwise use the defaults.
        var it = new SceneObject("sparks") { Active = false };
        var system = it.Add<ParticleSystem>();
        set(system);
        it.Active = true;
        return system;
    }

    private int[] Counts(ParticleSystem system, int frames) => [.. Enumerable.Range(0, frames).Select(_ =>
    {
        world.Step(0.25f);
        return system.Count;
    })];

    private Vector3[] Places(ParticleSystem system)
    {
        // The camera is made on the first call and found again on later ones, so both systems of a
        // comparison are seen by the same one.
        var camera = world.Scenes.First<Camera>() ?? new SceneObject("camera").Add<Camera>();
        var painter = new Painter();
        painter.Begin();
        painter.BeginPass(null, 100, 100, Color.Black);
        system.Draw(painter, camera);
        return [.. painter.Vertices.ToArray().Select(vertex => vertex.Position)];
    }

    [Fact]
    public void They_are_born_by_rate_and_bursts_and_end()
    {
        // The rate adds one particle a frame for the four frames of the duration. Frame two has 4
        // + 1 + 10 = 15, and frame three 15 + 1 - 3 = 13. In frame four one is born and one ends.
        var system = Sparks(s => (s.Duration, s.Rate, s.Life, s.Bursts) = (1, 4, 0.6f, [new() { Count = 3 }, new() { Time = 0.5f, Count = 10 }]));
        Assert.Equal(3, system.Count);
        // The first three end in the third frame, the ten in the fifth.
        Assert.Equal([4, 15, 13, 13, 2, 1], Counts(system, 6));
        Assert.Equal((false, true), (system.IsPlaying, system.IsAlive));
        Counts(system, 3);
        Assert.False(system.IsAlive);
    }

    /// <summary>Mods have templates, too.</summary>
    [Fact]
    public void A_rate_beyond_all_numbers_keeps_no_frame_waiting()
    {
        // A quarter second at this rate would be 2.5e29 births, more than any integer holds and
        // more than a loop could ever finish. The count has to stop at 2000.
        var system = Sparks(s => (s.Duration, s.Rate, s.Bursts) = (1, 1e30f, [new() { Count = int.MaxValue }]));
        Assert.Equal(2000, Counts(system, 1)[0]);
    }

    [Fact]
    public void Loops_go_round_and_frame_time_ignores_the_pause()
    {
        var system = Sparks(s => (s.Duration, s.Loops, s.Life, s.IsUnscaled, s.Bursts) = (0.5f, true, 0.1f, true, [new() { Count = 1 }]));
        world.Time.Scale = 0;
        // A round takes two frames and a particle lives less than one, so the burst is seen only
        // in the frames at 0.5 and 1 second, where a new round begins.
        Assert.Equal([0, 1, 0, 1], Counts(system, 4));
    }

    [Fact]
    public void A_seed_repeats_them_and_time_can_be_set()
    {
        static void Set(ParticleSystem s) => (s.Seed, s.Rate, s.Speed, s.Spread) = (5, 20, new(1, 3), 90);
        ParticleSystem one = Sparks(Set), other = Sparks(Set);
        one.Simulate(0.7f);
        ITimeControl led = other;
        led.OnControlStart();
        // The times jump back from 0.9 to 0.35, which works only if the system can start over from
        // its seed. Different step lengths leave small differences, hence the tolerance below.
        foreach (var time in (double[])[0.2, 0.9, 0.35, 0.7])
            led.SetTime(time);
        Assert.Equal(one.Count, other.Count);
        Assert.All(Places(one).Zip(Places(other)), pair => Assert.True((pair.First - pair.Second).Length < 0.01f));
    }

    [Theory]
    [InlineData(true, 3)]
    [InlineData(false, 0)]
    public void They_stay_where_they_were_born_unless_they_cling_to_their_object(bool follows, float x)
    {
        var system = Sparks(s => (s.Follows, s.Life, s.Speed, s.Bursts) = (follows, 9, 0, [new() { Count = 1 }]));
        system.Transform.Position = new(3, 0, 0);
        world.Step();
        // The corners lie around the particle's centre, so their average is its place.
        Assert.Equal(x, Places(system).Average(place => place.x), 0.01f);
    }

    [Fact]
    public void Where_one_ends_others_begin()
    {
        var petals = Sparks(s => (s.PlaysOnStart, s.Bursts) = (false, [new() { Count = 5 }]));
        Sparks(s => (s.Life, s.Bursts, s.AtDeath) = (0.4f, [new() { Count = 2 }], [petals]));
        // The two sparks end in the second frame, at 0.5 seconds, and each sets off the burst of
        // five. Until then the petals are silent because they do not play by themselves.
        Assert.Equal([0, 10], Counts(petals, 2));
    }
}
