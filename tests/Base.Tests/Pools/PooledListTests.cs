/*
 * Covers the pooled list, its typed form, a list over stack memory and a cache of computed values.
 * A pooled list borrows an array for its items, so the tests follow one rule: a list ends with a
 * single release, through Dispose or a member whose name ends in AndDispose, after which the owner
 * totals and KXPooledList.Counter must be back where they were. Letters supplies a three-item list
 * that the calling test has to release.
 */
namespace Base.Tests.Pools;

public sealed class PooledListTests
{
    private static KXPooledList Letters() => KXPooledList.CreateItems("test", "a", "b", "c");

    [Fact]
    public void It_grows_and_shrinks_at_its_end()
    {
        var list = KXPooledList.CreateEmpty("test");
        Assert.True(list.Null);
        Assert.Equal(0, list.Cap);
        for (var i = 0; i < 100; i++)
            list.Add(i);
        Assert.Equal(Enumerable.Range(0, 100), list.ToArray<int>());
        // Despite its name Dequeue takes from the end, as TryPopLast does. RemoveAt(0) then closes
        // the gap and keeps the order, leaving 1 to 97.
        Assert.Equal(99, list.Dequeue());
        Assert.Equal(98, list.TryPopLast());
        list.RemoveAt(0);
        Assert.Equal(Enumerable.Range(1, 97), list.ToList<int>());
        // Removed slots are emptied, so the rented array keeps no old items reachable.
        Assert.All(list.BufferAdv![list.Length..], Assert.Null);
        list.Clear();
        Assert.Null(list.TryPopLast());
        Assert.Equal("程序编写错误，KXPooledList里面没有内容", Assert.Throws<Exception>(() => list.Dequeue()).Message);
        list.Dispose();
    }

    [Fact]
    public void An_index_is_checked_against_the_items()
    {
        var list = Letters();
        list[2] = null;
        Assert.Equal("KXPooledList长度错误[3>=3]", Assert.Throws<ArgumentException>(() => list[3]).Message);
        Assert.Throws<ArgumentException>(() => list[3] = 1);
        Assert.Throws<ArgumentException>(() => list.RemoveAt(3));
        // A negative index raises a different exception type from one past the end, so catching
        // ArgumentException alone does not cover both.
        Assert.Throws<IndexOutOfRangeException>(() => list[-1]);
        Assert.True(list.Contains(null) && list.Contains("b") && !list.Contains("c"));
        list.Dispose();
    }

    [Fact]
    public void It_is_released_once()
    {
        var before = KXPooledList.Counter.Count;
        var counter = new DefaultKXCounter();
        var list = new KXPooledList("test", 0, counter);
        list.AddRange(new List<int> { 1, 2 });
        Assert.Equal((1, 2), (counter.Count, counter.MaxSize));
        list.Dispose();
        // After a release DisposeIf does nothing, while a second Dispose throws.
        list.DisposeIf();
        Assert.Equal(0, counter.Count);
        Assert.Equal(0, list.Length);
        Assert.Equal("MW编程错误 KXPooledList二次释放", Assert.Throws<Exception>(() => list.Dispose()).Message);
        Assert.Equal("MW编程错误：KXPooledList已经销毁", Assert.Throws<Exception>(() => list.Add(1)).Message);
    }

    [Fact]
    public void The_lists_of_all_threads_are_counted() => FreshBase.Run(static () =>
    {
        var counter = KXPooledList.Counter;
        var lists = new KXPooledList[3];
        for (var i = 0; i < lists.Length; i++)
        {
            var thread = new Thread(() => lists[i] = KXPooledList.CreateItems("test", 1, 2));
            thread.Start();
            // The thread reads the shared loop variable i, so it must finish before i moves on.
            thread.Join();
        }
        lists[0].Dispose();
        Assert.Equal((2, 3, 3, 2), (counter.Count, counter.MaxCount, counter.Touched, counter.MaxSize));
        counter.ResetMaxAndTouched();
        lists[1].Dispose();
        lists[2].Dispose();
        // The reset brought the maximum and Touched down to the two lists alive then, and the size
        // to 0. The releases lower the count alone.
        Assert.Equal((0, 2, 2, 0), (counter.Count, counter.MaxCount, counter.Touched, counter.MaxSize));
    });

    [Fact]
    public void A_typed_list_casts_what_it_reads()
    {
        var list = KXPooledList.CreateFromList("test", new List<int> { 3, 0 });
        // Goes in through the untyped list beneath, past the compile-time check. Contains(1) scans
        // beyond it unharmed; reading it as an int is what throws.
        list.TheList.Add("text");
        Assert.True(list.Contains(0));
        Assert.False(list.Contains(1));
        Assert.Throws<InvalidCastException>(() => list[2]);
        Assert.Throws<InvalidCastException>(() => list.ToArray());
        list.RemoveAt(2);
        var sum = 0;
        foreach (var one in list)
            sum += one;
        Assert.Equal(3, sum);
        Assert.Equal([3, 0], list.ToListAndDispose());
    }

    [Fact]
    public void Boxed_numbers_are_unpacked_and_their_boxes_go_back()
    {
        var pool = new KXBoxedIntPool(8);
        KXPooledList Boxes() => KXPooledList.CreateItems("test", pool.Spawn(1), pool.Spawn(0), pool.Spawn(70000));
        var list = Boxes();
        var ints = new int[5];
        list.CopyKXBoxedAndDispose(ints, 2);
        Assert.Equal([0, 0, 1, 0, 70000], ints);

        list = Boxes();
        var shorts = new List<short> { 9 };
        list.AddKXBoxedAndDispose(shorts);
        Assert.Equal([9, 1, 0, 4464], shorts);
        // The second list got the same three boxes again, so six uses needed only three objects.
        Assert.Equal("✓[建3 用6 还6 丢0]", pool.TheStatus.InfoEx);

        list = KXPooledList.Create1Item("test", 5);
        // 5 is a plain boxed int, not a KXBoxedInt. The failed call releases nothing, so the list
        // must be disposed by hand.
        Assert.Throws<NullReferenceException>(() => list.AddKXBoxedAndDispose(shorts));
        Assert.True(list.Alive);
        list.Dispose();
    }

    [Fact]
    public void No_way_of_using_a_list_loses_its_array() => FreshBase.Run(static () =>
    {
        FakeHost.Use("Mem_BufferPoolTrace");
        var (a, b) = (Letters(), new KXPooledList("other", Enumerable.Range(0, 50).ToArray()));
        var both = KXPooledList.CombineAndDispose("both", ref a, ref b);
        Assert.Equal("both:1", KXObjBufferPool.DumpAlives());
        Assert.Equal((53, "a", 49), (both.Length, both[0], both[52]));

        var typed = KXPooledList.Create<string>("typed");
        typed.Add("x");
        typed = KXPooledListT<string>.CombineAndDispose("typed2", typed, Letters().Cast<string>());
        Assert.Equal(["x", "a", "b", "c"], typed.ToArrayAndDispose());

        var count = 0;
        foreach (var _ in both.EnumAndDispose)
            count++;
        // The loop body doesn't run for an empty list, yet an array rented for its capacity has to
        // go back too.
        foreach (var _ in KXPooledList.CreateWithInitCap<int>("empty", 4).EnumAndDispose)
            count++;
        Assert.Equal(53, count);
        Assert.Equal("", KXObjBufferPool.DumpAlives());
        Assert.Equal(0, KXPooledList.Counter.Count);
    });

    [Fact]
    public void Filling_and_reading_one_allocates_nothing() => FreshBase.Run(static () =>
    {
        Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();
        var length = 0;
        Assert.Equal(0, Allocated.By(() =>
        {
            var list = KXPooledList.Create<string>("test");
            for (var i = 0; i < 100; i++)
                list.Add("x");
            // Starts over on each run of the delegate, so the total is 100 however often it is
            // measured.
            length = 0;
            foreach (var one in list.EnumAndDispose)
                length += one.Length;
        }));
        Assert.Equal(100, length);
    });
}

public sealed class SmallContainerTests
{
    [Fact]
    public void A_list_on_the_stack_ends_where_its_memory_does()
    {
        var list = ListBySpanG.Create(stackalloc int[2]);
        list.Add(1);
        var sum = 0;
        foreach (var one in list)
            sum += one;
        Assert.Equal(1, sum);
        list.Add(2);
        var full = false;
        // A list over a stack span cannot be captured by a lambda, which rules out Assert.Throws.
        try { list.Add(3); }
        catch (IndexOutOfRangeException) { full = true; }
        Assert.True(full && list.Count == 2);
        list.Clear();
        // Clear resets the count alone; the old 2 is still readable.
        Assert.Equal((0, 2), (list.Count, list[1]));
    }

    [Fact]
    public void A_value_is_worked_out_once()
    {
        var cache = new KXConvertorCache<int, string>();
        // A failed conversion isn't stored, so the key is computed afresh below.
        Assert.Throws<TimeoutException>(() => cache.GetOrAdd(1, _ => throw new TimeoutException()));
        var calls = 0;
        Parallel.For(0, 100, _ => Assert.Equal("1", cache.GetOrAdd(1, key =>
        {
            Interlocked.Increment(ref calls);
            // The pause makes the calls overlap, which gives a second computation the chance to
            // show.
            Thread.Sleep(5);
            return key.ToString();
        })));
        Assert.Equal(1, calls);
        Assert.Single(cache.DictDbgOnly);
    }
}
