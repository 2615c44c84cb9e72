/*
 * Checks the event bus and the memory pool, both shared by the whole process. The event tests add
 * listeners that write to heard, send, and compare what was heard; Dispose then empties the bus,
 * so that no listener reaches the next test. The pool tests use private classes of their own, so
 * that the counts come from one test alone.
 */
namespace Client.Tests;

public sealed class GameEventTests : IDisposable
{
    private static readonly int levelUp = StringId.StringToHash("TestLevelUp");

    private readonly GameEventManager events = GameEventManager.Instance;
    private readonly List<string> heard = [];

    public void Dispose() => events.Clear();

    [Fact]
    public void Listeners_hear_an_event_in_order_and_as_often_as_they_were_added()
    {
        events.AddEventListener<string, int>(levelUp, First);
        events.AddEventListener<string, int>(levelUp, Second);
        events.AddEventListener<string, int>(levelUp, First);
        events.Send(levelUp, "剑客", 3);
        Assert.Equal(["first 剑客 3", "second", "first 剑客 3"], heard);

        heard.Clear();
        // Of the two equal registrations the later one goes: First, Second, First becomes First,
        // Second.
        events.RemoveEventListener<string, int>(levelUp, First);
        events.Send(levelUp, "剑客", 4);
        Assert.Equal(["first 剑客 4", "second"], heard);
    }

    [Fact]
    public void Removing_a_stranger_leaves_the_others_alone()
    {
        events.AddEventListener<string, int>(levelUp, First);
        // Neither removal finds its listener, and neither may throw or take First away.
        events.RemoveEventListener<string, int>(levelUp, Second);
        events.RemoveEventListener<string, int>(levelUp, Second);
        events.Send(levelUp, "剑客", 3);
        Assert.Single(heard);
    }

    [Fact]
    public void A_name_and_its_id_are_two_events()
    {
        events.AddEventListener("Logout", () => heard.Add("name"));
        events.AddEventListener(ClientEventID.Logout, () => heard.Add("id"));
        // Sent in the reverse order of adding, so that a shared key would show in the result.
        events.Send(ClientEventID.Logout);
        events.Send("Logout");
        Assert.Equal(["id", "name"], heard);
    }

    [Fact]
    public void A_raise_keeps_to_the_listeners_that_it_began_with()
    {
        events.AddEventListener(levelUp, Once);
        events.AddEventListener(levelUp, Last);
        // Once changes the listeners while they are being called. Last is still heard, though
        // removed, and the new one has to wait for the next raise.
        events.Send(levelUp);
        Assert.Equal(["once", "last"], heard);
        events.Send(levelUp);
        Assert.Equal(["once", "last", "new"], heard);

        void Once()
        {
            heard.Add("once");
            events.RemoveEventListener(levelUp, Once);
            events.RemoveEventListener(levelUp, Last);
            events.AddEventListener(levelUp, () => heard.Add("new"));
        }

        void Last() => heard.Add("last");
    }

    [Fact]
    public void Other_arguments_are_refused()
    {
        events.AddEventListener<int>(levelUp, _ => heard.Add("int"));
        Assert.Equal("The Same GameEventId AddEventListener Need Same Args", Assert.Throws<ArgumentException>(() => events.AddEventListener<string>(levelUp, heard.Add)).Message);
        Assert.Equal("The Same GameEventId RemoveEventListener Need Same Args", Assert.Throws<ArgumentException>(() => events.RemoveEventListener<string>(levelUp, heard.Add)).Message);
        // A send with the wrong argument type is dropped without an exception, unlike adding and
        // removing.
        events.Send(levelUp, "3");
        Assert.Empty(heard);
        events.Send(levelUp, 3);
        Assert.Equal(["int"], heard);
    }

    [Fact]
    public void Raising_an_event_takes_no_memory()
    {
        var sum = 0;
        events.AddEventListener<int>(levelUp, by => sum += by);
        // The first round takes the one-time costs, such as compiling the code, so that only the
        // second is measured.
        Raise();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Raise();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        // Two rounds of 100 sends of 1, which proves that the listener was really called.
        Assert.Equal(200, sum);

        void Raise()
        {
            for (var i = 0; i < 100; i++)
            {
                events.Send(levelUp, 1);
                events.Send(ClientEventID.TriggerGuide);
            }
        }
    }

    private void First(string card, int level) => heard.Add($"first {card} {level}");
    private void Second(string card, int level) => heard.Add("second");
}

public sealed class MemoryPoolTests
{
    [Fact]
    public void Objects_are_lent_again_and_counted()
    {
        var first = MemoryPool.Acquire<Note>();
        first.Text = "一";
        MemoryPool.Release(first);
        MemoryPool.Add<Note>(2);
        // The pool holds three free objects now, and the one that was released first is lent
        // first.
        Assert.Same(first, MemoryPool.Acquire(typeof(Note)));
        Assert.Equal("", first.Text);
        MemoryPool.Remove<Note>(5);
        var info = Assert.Single(MemoryPool.GetAllMemoryPoolInfos(), info => info.Type == typeof(Note));
        // Added are 1 by the first Acquire and 2 by Add. The second Acquire leaves 2 free, so
        // Remove(5) takes only those 2 and does not fail.
        Assert.Equal(new(typeof(Note), UnusedMemoryCount: 0, UsingMemoryCount: 1, AcquireMemoryCount: 2, ReleaseMemoryCount: 1, AddMemoryCount: 3, RemoveMemoryCount: 2), info);
    }

    [Fact]
    public void A_strict_pool_refuses_what_it_has_already()
    {
        MemoryPool.EnableStrictCheck = true;
        try
        {
            var page = MemoryPool.Acquire<Page>();
            MemoryPool.Release(page);
            Assert.Equal("The memory has been released.", Assert.Throws<InvalidOperationException>(() => MemoryPool.Release(page)).Message);
            Assert.Equal("Memory type is not a non-abstract class type.", Assert.Throws<ArgumentException>(() => MemoryPool.Acquire(typeof(IMemory))).Message);
            Assert.Equal($"Memory type '{typeof(string).FullName}' is invalid.", Assert.Throws<ArgumentException>(() => MemoryPool.Acquire(typeof(string))).Message);
        }
        finally
        {
            // The flag is static, so it must be put back even when an assertion fails.
            MemoryPool.EnableStrictCheck = false;
        }
    }

    private sealed class Note : IMemory
    {
        public string Text { get; set; } = "";
        public void Clear() => Text = "";
    }

    private sealed class Page : IMemory
    {
        public void Clear() { }
    }
}
