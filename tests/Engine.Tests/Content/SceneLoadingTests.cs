/*
 * Loads scenes from a temporary set of content files and checks what wakes, starts and leaves, and
 * in which order. Resident components write their life into the static diary, and the Loaded event
 * adds its line between them. The constructor empties the diary, writes two scenes and a prefab,
 * and only then opens the content for the world. Tests finish a load by completing its task, by
 * taking its Result or by yielding it from a routine.
 */
using System.Collections;

namespace Engine.Tests.Content;

public sealed class SceneLoadingTests : IDisposable
{
    /// <summary>
    /// Shared by all Residents, which the loader creates without knowing the test. The constructor
    /// clears it, since xUnit makes a new instance of this class for each test.
    /// </summary>
    private static readonly List<string> diary = [];
    private readonly World world = new();
    private readonly ContentFolder content = new();

    public SceneLoadingTests()
    {
        diary.Clear();
        content.Write("Assets/Scenes/Start.scene", """
            /Door: {SceneLoadingTests.Resident: , at: [1, 2, 3]}
            /Key: {SceneLoadingTests.Resident: {Friend: Door}}
            """);
        content.Write("Assets/Scenes/Maps/Cave.scene", "/Bat: {use: ~/Bat.prefab, tag: Beast, SceneLoadingTests.Resident: {Friend: Wings/Left}}");
        content.Write("~/Bat.prefab", """
            SceneLoadingTests.Resident:
            /Wings:
              /Left: {SceneLoadingTests.Resident: , at: [-1, 0]}
            """);
        content.Open(world);
        world.Scenes.Loaded += scene => diary.Add($"loaded {scene.Name}");
    }

    public void Dispose()
    {
        world.Dispose();
        content.Dispose();
    }

    public sealed class Resident : Component
    {
        public Resident? Friend;
        /// <summary>
        /// The count shows how much of the scene exists at this moment. A missing friend leaves
        /// nothing behind "friend of ".
        /// </summary>
        protected internal override void OnWake() => diary.Add($"{Name} woke among {World.Scenes.All<Resident>().Count}, friend of {Friend?.Name}");
        protected internal override void OnStart() => diary.Add($"{Name} started");
        protected internal override void OnDestroyed() => diary.Add($"{Name} left");
    }

    [Fact]
    public void Everything_is_there_when_the_first_component_wakes()
    {
        var scene = world.Complete(world.Scenes.Load("Assets/Scenes/Start").AsTask())!;
        world.Step();
        // Both wake lines count 2 and Key already knows Door, so objects and references are
        // complete before the first OnWake. Loaded comes after the waking and before any OnStart.
        Assert.Equal(["Door woke among 2, friend of ", "Key woke among 2, friend of Door", "loaded Start", "Door started", "Key started"], diary);
        Assert.Equal(("Start", "Assets/Scenes/Start.scene", new Vector3(1, 2, 3)), (scene.Name, scene.Key, scene.Roots[0].Position));
        Assert.Same(scene, world.Scenes.Active);
        Assert.Single(world.Scenes.Open);
    }

    [Fact]
    public void A_scene_replaces_all_but_kept_objects_or_joins_them()
    {
        world.Complete(world.Scenes.Load("Start").AsTask());
        // Door is not kept, which makes it the one that has to leave when Cave replaces Start.
        world.Scenes.Keep(world.Scenes.Find("Key")!);
        diary.Clear();

        // Taking the result finishes the load without a frame.
        var cave = world.Scenes.Load("Cave").Result!;
        // The old scene leaves before anything of the new one wakes, or a Bat line would stand
        // first.
        Assert.Equal("Door left", diary[0]);
        Assert.Equal(["Bat", "Left"], cave.Roots[0].Owner.AllBelow<Resident>().Select(one => one.Name));
        // The scene gives the embedded Bat a friend by a path into the prefab's own children.
        Assert.Equal("Left", world.Scenes.FindTagged("Beast")!.Get<Resident>()!.Friend!.Name);
        Assert.NotNull(world.Scenes.Find("Key"));

        _ = world.Scenes.Load("Start", add: true).Result;
        Assert.Equal(["Cave", "Start"], world.Scenes.Open.Select(scene => scene.Name));
        // A scene that joins is open but doesn't become the active one.
        Assert.Same(cave, world.Scenes.Active);
    }

    [Fact]
    public void A_routine_can_wait_for_a_scene()
    {
        var waiter = new SceneObject("waiter");
        // Loading Cave replaces the objects that are not kept, and the routine runs on this one.
        world.Scenes.Keep(waiter);
        waiter.Add<Resident>().StartRoutine(Steps());
        world.Complete(Frame.Until(() => diary.Contains("there")).AsTask());
        Assert.Equal(["loaded Cave", "there"], diary.Where(line => line is "there" || line.StartsWith("loaded", StringComparison.Ordinal)));

        IEnumerator Steps()
        {
            // The routine goes on after the Loaded event, so "there" follows "loaded Cave".
            yield return world.Scenes.Load("Cave");
            diary.Add("there");
        }
    }

    [Fact]
    public void An_unknown_scene_changes_nothing()
    {
        var before = world.Scenes.Load("Start").Result;
        // A name that isn't found gives null instead of an exception, and the scene that is open
        // stays.
        Assert.Null(world.Scenes.Load("Strat").Result);
        Assert.Same(before, world.Scenes.Active);
        Assert.NotNull(world.Scenes.Find("Door"));
    }
}
