/*
 * Checks that MemoryPool lends objects again, counts its traffic per type and, with
 * EnableStrictCheck on, refuses misuse. The pool is static, so each test has a private IMemory
 * class of its own, and the flag goes back to false in a finally.
 */
namespace QinglanValley.Tests;

public sealed class MemoryPoolTests
{
    [Fact]
    public void Objects_are_lent_again_and_counted()
    {
        var first = MemoryPool.Acquire<Note>();
        first.Text = "一";
        MemoryPool.Release(first);
        MemoryPool.Add<Note>(2);
        Assert.Same(first, MemoryPool.Acquire(typeof(Note)));
        // The text is gone because Note.Clear ran between the release and this second loan.
        Assert.Equal("", first.Text);
        MemoryPool.Remove<Note>(5);
        var info = Assert.Single(MemoryPool.GetAllMemoryPoolInfos(), info => info.Type == typeof(Note));
        // Traced: 1 made by Acquire and 2 by Add are 3 added; 2 acquires less 1 release leave 1 in
        // use; the 2 still free are all that Remove(5) can take.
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
