/*
 * Checks the array pools: large arrays, the cache in front of the platform pool, custom pools,
 * counting by owner and warming up. Arrays are rented and returned through the typed pools, and
 * static status classes hold the counters that the tests compare. Binding through Solo switches
 * the pool or settings in use, so its place within a test matters.
 */
namespace Base.Tests.Pools;

public sealed class ArrayPoolTests
{
    /// <summary>
    /// The largest length that isn't yet treated as large, 1,048,576.
    /// </summary>
    private const int MaxSize = 0x100000;

    private static void BindPlatformPool() => Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();

    [Fact]
    public void Large_arrays_double_in_length_and_are_used_again() => FreshBase.Run(static () =>
    {
        BindPlatformPool();
        Assert.Equal("巨型Pool<Byte>#0 [现有() 新建(0/0) 服务(0/0) 归还(0/0) 失效(0/0) 丢弃(0/0)]", ByteBufferPoolStatus.OrgPoolInfo);
        BufferPool<byte>.RentByApp(MaxSize);
        // A request of exactly MaxSize isn't counted here; the large pool starts one element
        // above.
        Assert.Equal(0, ByteBufferPoolStatus.ServiceCount);

        var large = BufferPool<byte>.RentByApp(MaxSize + 1);
        // One element more than MaxSize is rounded up to the next doubling, 2,097,152.
        Assert.Equal(2 * MaxSize, large.Length);
        large[5] = 5;
        // Return sets the variable it is given to null, so a copy is passed and large can be
        // compared later.
        var returned = large;
        BufferPool<byte>.Return(ref returned, clear: true);
        Assert.Null(returned);
        Assert.Equal("大型BufferPool[有效2,097,152 #0]", ByteBufferPoolStatus.DumpBufStatus());

        // 1,500,000 fits into the returned array, so the pool hands that one out again. Its
        // cleared fifth index shows that clear took effect.
        Assert.Same(large, BufferPool<byte>.RentByApp(1_500_000));
        Assert.Equal(0, large[5]);
        Assert.Equal((1, 2, 1), (ByteBufferPoolStatus.NewCount, ByteBufferPoolStatus.ServiceCount, ByteBufferPoolStatus.ReturnCount));
        Assert.Equal("", BufferPool<byte>.DumpStatus(false));
    });

    [Fact]
    public void The_cache_gives_the_smallest_that_fits_and_gives_up_the_smallest() => FreshBase.Run(static () =>
    {
        // Lengths come in pairs: indexes 0 and 1 have 100, 2 and 3 have 101, and so on. There is
        // one array more than the cache can hold.
        var arrays = Enumerable.Range(0, BufferPool<char>.POOL_SIZE + 1).Select(i => new char[100 + i / 2]).ToArray();
        foreach (var one in arrays)
            KXCharBufferPool.Return("test", one, clear: false);
        // The surplus array pushes out one of the smallest, of length 100.
        Assert.Equal((1, 100), (BufferPoolStatus<char>.ThrowCount, BufferPoolStatus<char>.ThrowSize));

        // Indexes 4 and 5 both have length 102, and the one returned later comes first. When both
        // are gone, the next length, 103, serves the request, again with the later index, 7.
        Assert.Same(arrays[5], KXCharBufferPool.Rent("test", 102));
        Assert.Same(arrays[4], KXCharBufferPool.Rent("test", 102));
        Assert.Same(arrays[7], KXCharBufferPool.Rent("test", 102));

        BufferPool<char>.Flush();
        // Flush throws away the 17 arrays still cached, on top of the one pushed out before.
        Assert.Equal((18, 1), (BufferPoolStatus<char>.ThrowCount, BufferPoolStatus<char>.Seq));
        BufferPoolStatus<char>.ResetOrgPoolAndCounters();
        Assert.Equal((0, 0, 2), (BufferPoolStatus<char>.ThrowCount, BufferPoolStatus<char>.MaxNeedSize, BufferPoolStatus<char>.Seq));
        // The cache doesn't keep its arrays alive, so they are held here to stop a collection from
        // changing the counts.
        GC.KeepAlive(arrays);
    });

    [Fact]
    public void The_garbage_collector_may_empty_the_cache() => FreshBase.Run(static () =>
    {
        // Done on a thread of its own, so that no reference to the array remains on this test's
        // stack.
        var thread = new Thread(() => KXByteBufferPool.Return("test", new byte[100], clear: false));
        thread.Start();
        thread.Join();
        GC.Collect();
        // The cached array of 100 would have fitted; a length of 50 shows that it is gone.
        Assert.Equal(50, KXByteBufferPool.Rent("test", 50).Length);
        BufferPool<byte>.CheckStatus();
        // A collected array counts as lost, not as thrown away.
        Assert.Equal((1, 100, 0), (ByteBufferPoolStatus.LostCount, ByteBufferPoolStatus.LostSize, ByteBufferPoolStatus.ThrowCount));
    });

    [Fact]
    public void Arrays_from_before_the_boot_can_come_back_after_it() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        // Rented before the platform pool is bound and returned after it, so Return must accept an
        // array that the new pool never handed out.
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
        // Keeps 40 bytes from index 60 on and moves them to the front of the longer array.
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
        /// Uses the log switch as a mark that the call arrived.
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
        // The pool instance was fetched before this bind, yet its values change, so it looks up
        // the custom pool on each use.
        Solo<IArrayPoolCustom>.Bind(custom);
        pool.ReleaseMemoryDevOnly();
        Assert.True(custom.EnableLog);
        Assert.Equal((64, "Char"), (pool.MaxSize, pool.Status));
        Assert.Equal("系统缺省ArrayPool，没有额外状态", ArrayPoolG<char>.Shared.DebugStringEx);
        // With the limit lowered to 64, a request for 65 counts as large and is doubled to 128.
        Assert.Equal(128, KXCharBufferPool.Rent("test", 65).Length);
        Assert.Equal(1, BufferPoolStatus<char>.NewCount);
    });

    [Fact]
    public void Owners_are_counted_on_request() => FreshBase.Run(static () =>
    {
        // Turns on the counting by owner, so it has to precede the first rent.
        FakeHost.Use("Mem_BufferPoolTrace");
        var a = KXByteBufferPool.Rent("A", 10);
        KXByteBufferPool.Return("A", KXByteBufferPool.Rent("A", 10), clear: true);
        KXByteBufferPool.Return("B", KXByteBufferPool.Rent("B", 10), clear: true);
        // One array of A is still out; B has returned its own and isn't listed.
        Assert.Equal("A:1", KXByteBufferPool.DumpAlives());
        KXByteBufferPool.ChangeOwner("A", "C");
        Assert.Equal("C:1", KXByteBufferPool.DumpAlives());

        var error = Assert.Throws<Exception>(() => KXByteBufferPool.Return("nobody", ref a!, clear: true));
        Assert.Equal("当前字典没有[nobody]", error.Message);
        // The failed return must leave the caller its array, because the variable is only cleared
        // on success.
        Assert.NotNull(a);

        KXArrayPoolArgs.Instance.Warmup();
        // Warming up rents and returns in balance, so it adds no owner.
        Assert.Equal("C:1", KXByteBufferPool.DumpAlives());
        Assert.Equal("", KXObjBufferPool.DumpAlives());
    });

    [Fact]
    public void Without_the_option_owners_cost_nothing() => FreshBase.Run(static () =>
    {
        BindPlatformPool();
        Assert.Equal("未统计", KXByteBufferPool.DumpAlives());
        // Static lambdas capture nothing, so no closure adds to the measured bytes. Without
        // counting, a return under another name than the rent is accepted.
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
        // Without bound settings the step reports itself as not enabled.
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
        // A second Dispose must have no effect.
        owner.Dispose();
        Assert.True(owner.Span.IsEmpty && owner.Memory.IsEmpty);
    }
}
