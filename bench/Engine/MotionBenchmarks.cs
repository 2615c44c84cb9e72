/*
 * Times 300 running tweens, and a character that moves and searches its surroundings, against a
 * plain loop that sets 300 positions. Tweens and walls live in separate worlds, so stepping the
 * first does not pay for the second. New objects are given no world, so Build creates each world
 * directly before the objects meant for it.
 */
namespace Engine.Bench;

/// <summary>What moves in a busy frame, against setting the same places by hand.</summary>
[MemoryDiagnoser]
public class MotionBenchmarks
{
    private readonly Collider[] found = new Collider[10];
    private World tweening = null!, walking = null!;
    private Transform[] things = [];
    private CharacterController walker = null!;
    private float time;

    [GlobalSetup]
    public void Build()
    {
        tweening = new World();
        things = [.. Enumerable.Range(0, 300).Select(_ => new SceneObject("thing").Transform)];
        foreach (var thing in things)
            thing.LocalMoveTo(new(10, 0, 0), 1).Swing();

        walking = new World();
        // The fixed seed puts the walls in the same places in each run.
        var random = new Random(1);
        for (var i = 0; i < 200; i++)
        {
            var wall = new SceneObject("wall").Add<BoxCollider>();
            wall.Transform.Position = new(random.NextSingle() * 60, 0, random.NextSingle() * 60);
            wall.Transform.Euler = new(0, random.NextSingle() * 90, 0);
        }
        walker = new SceneObject("walker").Add<CharacterController>();
    }

    [Benchmark(Baseline = true)]
    public void Place300ByHand()
    {
        // The remainder keeps the share between 0 and 1: a time of 1.5 gives 0.5, which is x = 5.
        time += 1 / 60f;
        foreach (var thing in things)
            thing.LocalPosition = Vector3.Lerp(default, new(10, 0, 0), time % 1);
    }

    [Benchmark]
    public void Tween300() => tweening.Step();

    [Benchmark]
    public int WalkAndLookAround()
    {
        // Starting from the middle of the walls again keeps the walker from drifting, so calls
        // stay comparable.
        walker.Transform.Position = new(30, 0, 30);
        walker.Move(new(0.05f, -0.1f, 0.05f));
        return walking.System<Physics>().Find(walker.Transform.Position, 3, found);
    }
}
