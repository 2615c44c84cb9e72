/*
 * Checks the object pools through counters and object identity: which returns are kept, which are
 * dropped, and in what order kept objects come out again. Thing counts its own resets, so a test
 * can tell that an object was reset even when the pool refused it. Call is reserved for the pool
 * whose settings are static per type. Steps within a test build on the ones before, so an added
 * spawn or return shifts the counts expected later.
 */
namespace Base.Tests.Pools;

public sealed class ObjectPoolTests
{
    private sealed class Thing : ICanBePooled
    {
        public int Resets;
        public void ResetBeforeReturnToPool() => Resets++;
    }

    [Fact]
    public void It_keeps_objects_from_the_first_request_on_up_to_its_limit() => FreshBase.Run(static () =>
    {
        FakeHost.Use("Mem_BufferPoolTrace");
        var returned = 0;
        var pool = new KXPool<Thing>("things", 1, 2, _ => returned++);
        for (var i = 0; i < 3; i++)
            pool.Return(new Thing());
        // No request has come yet, so all three returns are dropped. The callback still ran for
        // them, which is why returned reaches 6 below: three here and three after the first spawn.
        Assert.Equal("建0 用0 还0 丢3", pool.TheStatus.Info);
        var first = pool.SpawnOrNew();
        pool.Return(first);
        pool.Return(new Thing());
        pool.Return(new Thing());
        Assert.Equal("建1 用1 还2 丢4", pool.TheStatus.Info);
        Assert.Equal((6, 2), (returned, pool.PooledListDebugOnly.Length));
        Assert.NotSame(first, pool.SpawnOrNew());
        Assert.Same(first, pool.SpawnOrNew());
        Assert.Equal("things:1", KXObjBufferPool.DumpAlives());
        pool.Dispose();
        Assert.Equal("", KXObjBufferPool.DumpAlives());
        Assert.Equal("○", pool.TheStatus.InfoEx);
        Assert.NotNull(pool.SpawnOrNew());
    });

    [Fact]
    public void Objects_can_be_made_in_advance()
    {
        using var pool = new KXPool<Thing>("things", 5, 1, 2, _ => { });
        Assert.Equal(5, pool.TheStatus.Newed);
        using var other = new KXPool1<string>("texts", 1, 2, () => "new", null);
        other.PreCreate(1);
        Assert.Equal("new", other.SpawnOrNew());
        Assert.Equal((1, 1), (other.TheStatus.Newed, other.TheStatus.Spawned));

        var easy = new EasyObjectPool<Thing>(2, 1, one => one.ResetBeforeReturnToPool());
        var (a, b) = (easy.Spawn(), easy.Spawn());
        easy.Despawn(a);
        easy.Despawn(b);
        Assert.Equal("建2 用2 还1 丢1", easy.Status.Info);
        Assert.Equal((1, 1), (a.Resets, b.Resets));
        Assert.Same(a, easy.Spawn());
    }

    [Fact]
    public void Threads_share_a_bag()
    {
        var pool = new PoolByBag<Thing>(100);
        var held = 0;
        Parallel.For(0, 10_000, _ =>
        {
            var thing = pool.Alloc();
            // Alloc must hand out an even count: the increment makes it odd and the reset inside
            // Return makes it even again. Two threads holding one object would give an even result
            // here and fail.
            Assert.Equal(1, Interlocked.Increment(ref thing.Resets) % 2);
            Interlocked.Increment(ref held);
            Assert.True(pool.Return(thing));
        });
        Assert.Equal(10_000, held);
        Assert.InRange(pool.Allocated, 1, 100);
        Assert.False(new PoolByBag<Thing>(0).Return(new Thing()));
    }

    private sealed class Call : ICanBePooled
    {
        public void ResetBeforeReturnToPool() { }
    }

    [Fact]
    public void The_pool_of_a_type_takes_its_size_at_its_first_use()
    {
        // Must come before the first use of the pool, because the first Return fixes the size. One
        // object then fills it and the second is refused.
        QuickPoolConfig<Call>.MaxSize = 1;
        Assert.False(QuickPoolConfig<Call>.Inited);
        Assert.True(QuickPool<Call>.I.Return(new()));
        Assert.True(QuickPoolConfig<Call>.Inited);
        Assert.False(QuickPool<Call>.I.Return(new()));
        Call value;
        using (var holder = QuickPool<Call>.I.AllocEx())
            value = holder.Value;
        Assert.Same(value, QuickPool<Call>.I.Alloc());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_ring_holds_one_less_than_its_size(bool singleThreaded)
    {
        var pool = new PoolByCircleMsgQueue<Thing>(4, singleThreaded);
        var things = Enumerable.Range(0, 4).Select(_ => pool.SafeAlloc()).ToArray();
        // Size 4 leaves room for three. The fourth is refused but reset all the same, as its
        // Resets of 1 shows.
        Assert.Equal([true, true, true, false], things.Select(pool.Return));
        Assert.Same(things[0], pool.Alloc());
        Assert.Equal((4, 1), (pool.Allocated, things[3].Resets));

        pool = null;
        pool.SafeReturn(pool.SafeAlloc());
    }

    [Fact]
    public void One_object_passes_as_an_array()
    {
        using var array = OneObjArray.Spawn("a");
        ReadOnlySpan<object?> span = array;
        object?[] plain = array;
        Assert.Equal("a", span[0]);
        Assert.Equal(["a"], plain);
        array.ResetBeforeReturnToPool();
        Assert.Null(plain[0]);
    }
}
