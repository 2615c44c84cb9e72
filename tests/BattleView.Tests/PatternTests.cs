/*
 * Tests the general pieces under the card hand: an object pool, notifications, nearest points, a
 * state machine and access to private fields. They need none of the game's content, so the class
 * owns a bare World and disposes of it itself. The small nested types at the end serve as
 * subjects, and what they or the console report is collected in told.
 */
using Extensions;
using Patterns;
using Patterns.StateMachineMB;

namespace BattleViewTests;

/// <summary>What the hand of cards is made of.</summary>
public sealed class PatternTests : IDisposable
{
    private readonly World world = new();
    private readonly List<string> told = [];

    public void Dispose() => world.Dispose();

    [Fact]
    public void Pooled_objects_come_back_once()
    {
        var pool = new GenericPooler<Arrow>(3);
        var (one, two) = (pool.Get(), pool.Get());
        Assert.Equal((1, 2), (pool.SizeFreeObjects, pool.SizeBusyObjects));
        pool.Release(one);
        // The second release of the same object must change nothing. Counting it again would give
        // three free objects and could hand one arrow to two users.
        pool.Release(one);
        Assert.Equal((2, 1), (pool.SizeFreeObjects, pool.SizeBusyObjects));
        Assert.NotSame(one, two);
    }

    [Fact]
    public void Listeners_hear_what_they_can_understand()
    {
        var bell = new SceneObject("bell").Add<Bell>();
        var listener = new Listener(told);
        bell.AddListener(listener);
        bell.Notify<IRang>(one => one.OnRang(3));
        bell.RemoveListener(listener);
        // This call comes after the removal, so a 4 in the list would mean that the listener is
        // still registered.
        bell.Notify<IRang>(one => one.OnRang(4));
        Assert.Equal(["3"], told);
    }

    [Fact]
    public void Points_find_their_nearest()
    {
        // The axis counts as a direction through the origin and its length does not matter:
        // (3,7,1) lands on (3,0,0) although the axis is 2 long.
        Assert.Equal(new Vector3(3, 0, 0), new Vector3(2, 0, 0).NearestPointOnAxis(new(3, 7, 1)));
        // An axis of no length has no direction; the answer must be zero and not the result of a
        // division by zero.
        Assert.Equal(Vector3.Zero, Vector3.Zero.NearestPointOnAxis(new(3, 7, 1)));
        Assert.Equal(new Vector3(3, 2, 5), Vector3.Right.NearestPointOnLine(new(3, 7, 1), new(0, 2, 5)));
        Assert.Equal(new Vector3(1, 1, 1), Vector3.Zero.GetClosest([new(5, 0, 0), new(1, 1, 1)]));
        // With no candidates the answer is zero, not the point that asked.
        Assert.Equal(Vector3.Zero, Vector3.One.GetClosest([]));
    }

    [Fact]
    public void A_machine_tells_what_it_does()
    {
        EngineConsole.Written += Listen;
        // The object stays inactive until both components are on it, so the state is already
        // present when the machine wakes.
        var home = new SceneObject("door") { Active = false };
        home.Add<Closed>();
        var door = home.Add<Door>();
        home.Active = true;
        // Drops what was written while the machine started, so the count of 4 covers only the push
        // and the pop.
        told.Clear();
        door.PushState<Closed>();
        door.PopState(isSilent: true);
        // The event is static and would otherwise keep calling this test's listener during later
        // ones.
        EngineConsole.Written -= Listen;
        Assert.Equal(4, told.Count);
        Assert.StartsWith("[PatternTests+Door]: <color=purple><b>Operation: Push, state: ", told[0], StringComparison.Ordinal);
        Assert.Equal("[PatternTests+Closed]: <color=green><b>OnEnterState <---------</b></color>", told[1]);

        void Listen(LineKind kind, string text, string? stack) => told.Add(text);
    }

    [Fact]
    public void Tools_reach_fields_that_a_base_type_keeps_to_itself()
    {
        var box = new SmallBox();
        TimelineExtensions.SetPrivateFieldValue(box, "width", 3.5);
        // Reflection on SmallBox does not return private fields of its base, so the helper has to
        // climb to Box to find the width.
        Assert.Equal(3.5, TimelineExtensions.GetPrivateFieldValue<double>(box, "width"));
        Assert.Throws<ArgumentOutOfRangeException>(() => TimelineExtensions.GetPrivateFieldValue<double>(box, "height"));
    }

    private class Box
    {
        private double width = 1;
        public override string ToString() => $"{width}";
    }

    private sealed class SmallBox : Box;

    private sealed class Door : StateMachineMB<Door>;
    private sealed class Closed : StateMB<Door>;

    private sealed class Arrow : IPoolableObject
    {
        public void Restart() { }
    }

    public interface IRang : ISubject
    {
        void OnRang(int times);
    }

    private sealed class Bell : Observer<Bell>;

    private sealed class Listener(List<string> told) : IListener, IRang
    {
        public void OnRang(int times) => told.Add($"{times}");
    }
}
