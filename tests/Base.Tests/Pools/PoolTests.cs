/*
 * Pins down how pools of objects, arrays and boxed numbers reuse what comes back, by comparing
 * exact counters and object identity after short runs of requests and returns. The array pools
 * keep static totals, so the tests that read them run through FreshBase.Run and first bind the
 * platform pool or switch on owner tracing where the case needs it. The status strings list
 * objects made, used, returned and dropped, in that order; a pool is balanced when used equals
 * returned plus dropped. An extra call in the middle of a test changes the numbers expected after
 * it.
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
        Assert.Equal("建0 用0 还0 丢3", pool.TheStatus.Info);
        var first = pool.SpawnOrNew();
        pool.Return(first);
        pool.Return(new Thing());
        pool.Return(new Thing());
        // One spawn makes one object. Its return and the next are kept, which fills the limit of
        // 2, and the last is dropped on top of the earlier three.
        Assert.Equal("建1 用1 还2 丢4", pool.TheStatus.Info);
        Assert.Equal((6, 2), (returned, pool.PooledListDebugOnly.Length));
        // The object kept last comes out first, so first, which went in before it, is the second
        // to leave.
        Assert.NotSame(first, pool.SpawnOrNew());
        Assert.Same(first, pool.SpawnOrNew());
        // Three spawns less two kept returns leave one; dropped returns don't lower the count.
        Assert.Equal("things:1", KXObjBufferPool.DumpAlives());
        pool.Dispose();
        Assert.Equal("", KXObjBufferPool.DumpAlives());
        Assert.Equal("○", pool.TheStatus.InfoEx);
        // A disposed pool has forgotten its counts but still serves requests.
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
        // Each object was reset once, b too although the pool had no room for it.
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
            // Parity shows single ownership: an object enters with an even count, is odd while
            // held, and the reset in Return makes it even. A second holder would turn it even
            // here.
            Assert.Equal(1, Interlocked.Increment(ref thing.Resets) % 2);
            Interlocked.Increment(ref held);
            Assert.True(pool.Return(thing));
        });
        Assert.Equal(10_000, held);
        Assert.InRange(pool.Allocated, 1, 100);
        Assert.False(new PoolByBag<Thing>(0).Return(new Thing()));
    }

    /// <summary>
    /// Used by one test alone: QuickPoolConfig is static per type argument, so sharing this type
    /// with another test could initialise the pool before MaxSize is set.
    /// </summary>
    private sealed class Call : ICanBePooled
    {
        public void ResetBeforeReturnToPool() { }
    }

    [Fact]
    public void The_pool_of_a_type_takes_its_size_at_its_first_use()
    {
        QuickPoolConfig<Call>.MaxSize = 1;
        Assert.False(QuickPoolConfig<Call>.Inited);
        Assert.True(QuickPool<Call>.I.Return(new()));
        Assert.True(QuickPoolConfig<Call>.Inited);
        Assert.False(QuickPool<Call>.I.Return(new()));
        Call value;
        using (var holder = QuickPool<Call>.I.AllocEx())
            value = holder.Value;
        // The end of the using block put the object back, so Alloc finds it again.
        Assert.Same(value, QuickPool<Call>.I.Alloc());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_ring_holds_one_less_than_its_size(bool singleThreaded)
    {
        var pool = new PoolByCircleMsgQueue<Thing>(4, singleThreaded);
        // ToArray makes all four requests happen now, before a returned object could be reused.
        var things = Enumerable.Range(0, 4).Select(_ => pool.SafeAlloc()).ToArray();
        Assert.Equal([true, true, true, false], things.Select(pool.Return));
        Assert.Same(things[0], pool.Alloc());
        Assert.Equal((4, 1), (pool.Allocated, things[3].Resets));

        // A null pool is accepted by both calls, which works only because they are extension
        // methods.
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
        // plain is the live storage and not a copy: the reset empties it too, so it must not be
        // read after release.
        Assert.Null(plain[0]);
    }
}

public sealed class ArrayPoolTests
{
    private const int MaxSize = 0x100000;

    private static void BindPlatformPool() => Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();

    [Fact]
    public void Large_arrays_double_in_length_and_are_used_again() => FreshBase.Run(static () =>
    {
        BindPlatformPool();
        Assert.Equal("巨型Pool<Byte>#0 [现有() 新建(0/0) 服务(0/0) 归还(0/0) 失效(0/0) 丢弃(0/0)]", ByteBufferPoolStatus.OrgPoolInfo);
        // A request of exactly MaxSize is left to the platform pool, so the count of the large
        // pool stays 0. One element more crosses over and is rounded up to 2,097,152.
        BufferPool<byte>.RentByApp(MaxSize);
        Assert.Equal(0, ByteBufferPoolStatus.ServiceCount);

        var large = BufferPool<byte>.RentByApp(MaxSize + 1);
        Assert.Equal(2 * MaxSize, large.Length);
        large[5] = 5;
        var returned = large;
        BufferPool<byte>.Return(ref returned, clear: true);
        Assert.Null(returned);
        Assert.Equal("大型BufferPool[有效2,097,152 #0]", ByteBufferPoolStatus.DumpBufStatus());

        // 1,500,000 also rounds up to 2,097,152, so the returned array fits.
        Assert.Same(large, BufferPool<byte>.RentByApp(1_500_000));
        Assert.Equal(0, large[5]);
        Assert.Equal((1, 2, 1), (ByteBufferPoolStatus.NewCount, ByteBufferPoolStatus.ServiceCount, ByteBufferPoolStatus.ReturnCount));
        Assert.Equal("", BufferPool<byte>.DumpStatus(false));
    });

    [Fact]
    public void The_cache_gives_the_smallest_that_fits_and_gives_up_the_smallest() => FreshBase.Run(static () =>
    {
        // Lengths come in pairs: 100, 100, 101, 101, 102, 102 and so on, with one array more than
        // the cache holds, so one of length 100 has to go.
        var arrays = Enumerable.Range(0, BufferPool<char>.POOL_SIZE + 1).Select(i => new char[100 + i / 2]).ToArray();
        foreach (var one in arrays)
            KXCharBufferPool.Return("test", one, clear: false);
        Assert.Equal((1, 100), (BufferPoolStatus<char>.ThrowCount, BufferPoolStatus<char>.ThrowSize));

        // Of two equal fits the one returned later goes first: 5, then 4. With both 102s out, the
        // next size up is 103, again its later one.
        Assert.Same(arrays[5], KXCharBufferPool.Rent("test", 102));
        Assert.Same(arrays[4], KXCharBufferPool.Rent("test", 102));
        Assert.Same(arrays[7], KXCharBufferPool.Rent("test", 102));

        BufferPool<char>.Flush();
        // Three arrays are out, so the flush drops the other 17, and 1 + 17 gives 18. This holds
        // for a POOL_SIZE of 20; change the number along with it.
        Assert.Equal((18, 1), (BufferPoolStatus<char>.ThrowCount, BufferPoolStatus<char>.Seq));
        BufferPoolStatus<char>.ResetOrgPoolAndCounters();
        Assert.Equal((0, 0, 2), (BufferPoolStatus<char>.ThrowCount, BufferPoolStatus<char>.MaxNeedSize, BufferPoolStatus<char>.Seq));
        // The cache does not keep its arrays from being collected, so they must stay reachable up
        // to here or they could count as lost.
        GC.KeepAlive(arrays);
    });

    [Fact]
    public void The_garbage_collector_may_empty_the_cache() => FreshBase.Run(static () =>
    {
        // The array is made on another thread so that no leftover reference on this stack keeps it
        // alive through the collection.
        var thread = new Thread(() => KXByteBufferPool.Return("test", new byte[100], clear: false));
        thread.Start();
        thread.Join();
        GC.Collect();
        Assert.Equal(50, KXByteBufferPool.Rent("test", 50).Length);
        BufferPool<byte>.CheckStatus();
        Assert.Equal((1, 100, 0), (ByteBufferPoolStatus.LostCount, ByteBufferPoolStatus.LostSize, ByteBufferPoolStatus.ThrowCount));
    });

    [Fact]
    public void Arrays_from_before_the_boot_can_come_back_after_it() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        var early = KXByteBufferPool.Rent("test", 100);
        BindPlatformPool();
        KXByteBufferPool.Return("test", KXByteBufferPool.Rent("test", 100), clear: true);
        KXByteBufferPool.Return("test", early, clear: true);
        Assert.Single(host.Lines, one => one.Contains("KXByteArrayPool="));
    });

    [Fact]
    public void A_longer_array_begins_with_the_part_that_is_kept()
    {
        byte[]? buffer = [.. Enumerable.Range(0, 100).Select(i => (byte)i)];
        // Keeps 40 bytes from offset 60, that is the values 60 to 99, and moves them to the start.
        BufferPool<byte>.ResizeAndFlushLeft(ref buffer, 150, 60, 40);
        Assert.True(buffer.Length >= 150);
        Assert.Equal(Enumerable.Range(60, 40), buffer.Take(40).Select(one => (int)one));
        BufferPool<byte>.ResizeAndFlushLeft(ref buffer, 300, 0, 0);
        Assert.True(buffer.Length >= 300);
    }

    private sealed class CustomPool : IArrayPoolCustom
    {
        public bool EnableLog { get; set; }
        /// <summary>
        /// Sets a flag the test can read, as proof that the release call got through to the custom
        /// pool.
        /// </summary>
        public void ResetSharedDevOnly<T>() => EnableLog = true;
        public int MaxSize<T>() => 64;
        public string Status<T>() => typeof(T).Name;
        public string? StatusEx<T>() => null;
    }

    [Fact]
    public void A_custom_pool_sets_the_largest_size_and_speaks_for_itself() => FreshBase.Run(static () =>
    {
        BindPlatformPool();
        var pool = KXArrayPoolDefaultImpl<char>.Instance;
        Assert.Equal((MaxSize, "系统缺省ArrayPool，没有额外状态"), (pool.MaxSize, pool.Status));
        pool.ReleaseMemoryDevOnly();

        var custom = new CustomPool();
        Solo<IArrayPoolCustom>.Bind(custom);
        pool.ReleaseMemoryDevOnly();
        Assert.True(custom.EnableLog);
        Assert.Equal((64, "Char"), (pool.MaxSize, pool.Status));
        Assert.Equal("系统缺省ArrayPool，没有额外状态", ArrayPoolG<char>.Shared.DebugStringEx);
        // 65 exceeds the custom limit of 64, so the array is made by doubling to 128 and counted
        // as new.
        Assert.Equal(128, KXCharBufferPool.Rent("test", 65).Length);
        Assert.Equal(1, BufferPoolStatus<char>.NewCount);
    });

    [Fact]
    public void Owners_are_counted_on_request() => FreshBase.Run(static () =>
    {
        FakeHost.Use("Mem_BufferPoolTrace");
        var a = KXByteBufferPool.Rent("A", 10);
        KXByteBufferPool.Return("A", KXByteBufferPool.Rent("A", 10), clear: true);
        KXByteBufferPool.Return("B", KXByteBufferPool.Rent("B", 10), clear: true);
        Assert.Equal("A:1", KXByteBufferPool.DumpAlives());
        KXByteBufferPool.ChangeOwner("A", "C");
        Assert.Equal("C:1", KXByteBufferPool.DumpAlives());

        var error = Assert.Throws<Exception>(() => KXByteBufferPool.Return("nobody", ref a!, clear: true));
        Assert.Equal("当前字典没有[nobody]", error.Message);
        // A refused return leaves the variable set, so the caller still holds the array.
        Assert.NotNull(a);

        KXArrayPoolArgs.Instance.Warmup();
        Assert.Equal("C:1", KXByteBufferPool.DumpAlives());
        Assert.Equal("", KXObjBufferPool.DumpAlives());
    });

    [Fact]
    public void Without_the_option_owners_cost_nothing() => FreshBase.Run(static () =>
    {
        BindPlatformPool();
        Assert.Equal("未统计", KXByteBufferPool.DumpAlives());
        Assert.Equal(0, Allocated.By(static () =>
        {
            KXByteBufferPool.Return("nobody", KXByteBufferPool.Rent("test", 4000), clear: true);
            KXObjBufferPool.Return("nobody", KXObjBufferPool.Rent("test", 10), clear: true);
        }));
    });

    [Fact]
    public void The_boot_step_warms_up_what_the_settings_say() => FreshBase.Run(static () =>
    {
        FakeHost.Use();
        Assert.False(KXArrayPoolWarmUpCtrl.Enable_Do());
        Solo<IKXArrayPoolArgs, KXArrayPoolArgs>.Bind();
        Assert.True(KXArrayPoolWarmUpCtrl.Enable_Do());
        KXArrayPoolWarmUpCtrl.Do();
        Assert.Equal(131_072, BufferPoolStatus<char>.MaxNeedSize);
        Assert.Equal(16_384, BufferPoolStatus<object>.MaxNeedSize);
    });

    [Fact]
    public void A_block_of_values_ends_with_its_release()
    {
        var owner = new KXMemoryOwner<long>(10);
        owner.Span[9] = 9;
        Assert.Equal((10, 9), (owner.Memory.Length, owner.Memory.Span[9]));
        owner.Dispose();
        owner.Dispose();
        Assert.True(owner.Span.IsEmpty && owner.Memory.IsEmpty);
    }
}

public sealed class BoxedNumberTests
{
    [Fact]
    public void A_box_is_used_again()
    {
        var pool = new KXBoxedIntPool(1);
        var box = pool.Spawn(5);
        Assert.Equal(5, box.CastAndReturn_int());
        // The first cast cleared the box and gave it back. A second one reads 0 and adds no
        // return, or the total below would be off.
        Assert.Equal(0, box.CastAndReturn_int());
        Assert.Same(box, pool.Spawn(7L));
        var other = pool.Spawn(1.5);
        other.Return();
        Assert.Equal(7, box.CastAndReturn_long());
        // The pool holds one box. other fills it first, so box, cast after it, is the dropped one.
        Assert.Equal("建2 用3 还2 丢1", pool.TheStatus.Info);
        Assert.Same(other, pool.Spawn(0));
    }

    [Fact]
    public void Each_cast_reads_the_low_bytes_as_its_type()
    {
        var pool = new KXBoxedIntPool(4);
        // 70000 - 65536 = 4464, the low 16 bits.
        Assert.Equal(4464, pool.Spawn(70000).CastAndReturn_short());
        Assert.Equal(ushort.MaxValue, pool.Spawn(-1).CastAndReturn_ushort());
        Assert.Equal('谷', pool.Spawn('谷').CastAndReturn_char());
        Assert.Equal(255, pool.Spawn(-1).CastAndReturn_byte());
        Assert.Equal(-1, pool.Spawn(255).CastAndReturn_sbyte());
        Assert.Equal(uint.MaxValue, pool.Spawn(-1).CastAndReturn_uint());
        Assert.Equal(ulong.MaxValue, pool.Spawn(-1L).CastAndReturn_ulong());
        Assert.Equal(1.5f, pool.Spawn(BitConverter.SingleToInt32Bits(1.5f)).CastAndReturn_float());
        Assert.Equal(-0.1, pool.Spawn(-0.1).CastAndReturn_double());
        Assert.True(pool.Spawn(1).CastAndReturn_bool());
        // 2 gives false, so the cast is no test for non-zero.
        Assert.False(pool.Spawn(2).CastAndReturn_bool());
    }

    [Fact]
    public void Other_boxes_are_read_too_if_they_hold_that_very_type()
    {
        Assert.Equal(3, KXBoxedInt.SmartCastAndReturn(new KXBoxedInt(3)));
        Assert.Equal(3, KXBoxedInt.SmartCastAndReturnLong(3L));
        // Unboxing demands the exact type: a boxed int cannot be read as a double.
        Assert.Throws<InvalidCastException>(() => KXBoxedInt.SmartCastAndReturnDouble(3));
    }

    [Fact]
    public void Boxes_are_equal_when_their_bytes_are()
    {
        Assert.Equal(new KXBoxedInt(double.NaN), new KXBoxedInt(double.NaN));
        // The two zeros compare equal as numbers but differ in the sign bit.
        Assert.NotEqual(new KXBoxedInt(0.0), new KXBoxedInt(-0.0));
    }

    [Fact]
    public void A_status_is_complete_when_all_came_back()
    {
        var status = new KXPoolStatus();
        Assert.Equal("○", status.InfoEx);
        status.Combine(new() { Spawned = 2, Returned = 1, Newed = 2 });
        Assert.Equal("✗[建2 用2 还1 丢0]", status.InfoEx);
        status.Trashed++;
        Assert.Equal("✓[建2 用2 还1 丢1]", status.InfoEx);
    }

    [Fact]
    public void Counters_remember_the_most()
    {
        foreach (var counter in new IKXCounter[] { new DefaultKXCounter(), new ThreadSafeKXCounter() })
        {
            counter.Inc();
            counter.Inc();
            counter.Dec();
            counter.NewSize(10);
            Assert.Equal((1, 2, 2, 10), (counter.Count, counter.MaxCount, counter.Touched, counter.MaxSize));
            counter.ResetMaxAndTouched();
            // The maximum and Touched fall to the present count, not to 0.
            Assert.Equal((1, 1, 1), (counter.Count, counter.MaxCount, counter.Touched));
            // Gives Reset a non-zero MaxSize to leave alone.
            counter.NewSize(10);
            counter.Reset();
            Assert.Equal((0, 0, 0, 10), (counter.Count, counter.MaxCount, counter.Touched, counter.MaxSize));
        }
    }

    [Fact]
    public void A_safe_counter_counts_every_thread()
    {
        var counter = new ThreadSafeKXCounter();
        Parallel.For(0, 10_000, _ => counter.Inc());
        Assert.Equal((10_000, 10_000, 10_000), (counter.Count, counter.MaxCount, counter.Touched));
    }
}
