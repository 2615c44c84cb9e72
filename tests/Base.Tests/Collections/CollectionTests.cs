using System.Collections;

namespace Base.Tests.Collections;

public sealed class CollectionTests
{
    [Fact]
    public void Null_has_no_items()
    {
        List<int>? list = null;
        int[]? array = null;
        HashSet<int>? set = null;
        Assert.Equal((0, 0, 0), (list.SafeCount(), set.SafeLength(), list.CountG(_ => true)));
        Assert.True(list.IsNullOrEmptyG() && !set.NotEmpty() && 1.NotInG(set) && !1.InG(array));
        Assert.Null(list.ForEachG(_ => Assert.Fail()));
        Assert.Null(array.ToArrayG());
        Assert.Equal([1], array.AppendG(1));
        Assert.Equal([1], set.AddrangeG([1, 1]));
        list.SafeAddRange([1]);
        foreach (var _ in list.EnumSnapshot("Test"))
            Assert.Fail();
    }

    [Fact]
    public void Lists_are_walked_as_long_as_they_were()
    {
        var list = new List<int> { 1, 2, 3 };
        list.ForEachG(list.Add);
        Assert.Equal([1, 2, 3, 1, 2, 3], list);
        Assert.Throws<ArgumentOutOfRangeException>(() => list.ForEachG(one => list.Remove(one)));
        Assert.Throws<InvalidOperationException>(() => list.AsEnumerable().ForEachG(list.Add));

        var order = new List<int>();
        Assert.Equal(2, new[] { 5, 6, 7 }.CountG(one => order.AddRangeG([one]).Count != 2));
        Assert.Equal([7, 6, 5], order);
    }

    [Fact]
    public void An_item_can_jump_the_queue()
    {
        var queue = new Queue<int>([1, 2, 3]);
        Assert.Equal([0, 1, 2, 3, 4], queue.Push(0).EnqueueOrPush(true, 4));
        Assert.Equal([9], new Queue<int>().EnqueueOrPush(false, 9));
        Assert.Null(new Queue<string>().SafePeek());
    }

    [Fact]
    public void An_array_of_a_given_length_holds_no_more()
    {
        Assert.Equal([1, 0], Enumerable.Repeat(1, 1).ToArrayG(2));
        Assert.Equal("MW编程错误：ToArrayG的count过小", Assert.Throws<Exception>(() => Enumerable.Range(0, 3).ToArrayG(2)).Message);
    }

    [Fact]
    public void Untyped_items_are_cast()
    {
        var list = new ArrayList { "a", null };
        Assert.Equal(["a", null], list.ToListG<string?>());
        Assert.Equal(["a", null], list.SafeGetEnumG<string?>());
        list.Add(1);
        Assert.Throws<InvalidCastException>(() => new List<string?>().AddRangeG(list));
        var count = 0;
        foreach (var _ in list.EnumNoGC())
            if (count++ == 0)
                list.Add("added meanwhile");
        Assert.Equal(4, count);
    }

    [Fact]
    public void A_snapshot_outlives_changes_and_returns_its_memory() => FreshBase.Run(static () =>
    {
        FakeHost.Use("Mem_BufferPoolTrace");
        var list = new List<int> { 1, 2 };
        foreach (var one in list.EnumSnapshot("Test"))
            list.Remove(one);
        foreach (var one in new ArrayList { 3 }.EnumSnapshot2("Test"))
            list.Add((int)one!);
        Assert.Equal([3], list);

        var pooled = list.ToPooledList("Test");
        Assert.Equal([4, 5], new List<int> { 4, 5 }.MirrorToPooled(ref pooled).ToList());
        pooled.Dispose();
        Assert.Throws<TimeoutException>(() => Broken().ToPooledList("Test"));
        Assert.Equal("", KXObjBufferPool.DumpAlives());

        static IEnumerable<int> Broken()
        {
            yield return 1;
            throw new TimeoutException();
        }
    });

    [Fact]
    public void Shuffling_draws_once_for_each_place_but_the_last()
    {
        var items = Enumerable.Range(0, 9).ToArray();
        var expected = items.ToArray();
        new Random(7).Shuffle(expected);
        Assert.Equal(expected, items.Shuffle(new Random(7)));
        new[] { 1 }.Shuffle(null!);
    }

    [Fact]
    public void Order_can_ignore_the_culture()
    {
        Assert.Equal(["B", "a"], new List<string> { "a", "B" }.SortByOrdinal());
        Culture.Run("en-US", () => Assert.Equal(["a", "B"], new List<string> { "B", "a" }.SortC()));
        Assert.Equal([3, 2, 1], new[] { 2, 3, 1 }.SortC((a, b) => b - a));
    }

    [Fact]
    public void Lists_and_bytes_are_equal_item_by_item()
    {
        byte[]? none = null;
        byte[] bytes = [1, 2, 3];
        Assert.True(none.EqualsG(none) && !none.EqualsG([]) && bytes.EqualsG([1, 2, 3]));
        Assert.True(bytes.EqualsG([1, 2], 2) && !bytes.EqualsG([1, 2], 3) && bytes.EqualsG([], -1));
        Assert.True(none.EqualsG(bytes, 0, 0) && new byte[] { 2, 3 }.EqualsG(bytes, 1, 2) && !bytes.EqualsG(bytes, 0, 2));
        Assert.Throws<ArgumentOutOfRangeException>(() => bytes.EqualsG(bytes, 1, 3));

        Assert.True(new List<double> { 0.0 }.EqualsG([-0.0]) && !new[] { double.NaN }.EqualsG([double.NaN]));
        Assert.True(!new[] { float.NaN }.EqualsG([float.NaN]) && new[] { "a", null }.EqualsG(["a", null]));
        Assert.True(new ArrayList { 1, null }.EqualsG0(new object?[] { 1, null }) && !new[] { 1 }.EqualsG0(new[] { 1L }));
        Assert.True(new[] { 1, 1, 2 }.SafeSetEquals(new[] { 2, 1 }) && ((ArrayList?)null).SafeSetEquals(new ArrayList()));
    }

    [Fact]
    public void Nested_data_reads_well()
    {
        Assert.Equal("{ a='['1', '2']' }", new Hashtable { ["a"] = new[] { 1, 2 } }.ToStringG());
        Assert.Equal("[]{ }", new ArrayList().ToStringG() + new Hashtable().ToStringG());
    }

    [Fact]
    public void A_copied_dictionary_compares_keys_as_usual()
    {
        var copy = new Dictionary<string, int>(StringComparer.OrdinalIgnoreCase) { ["A"] = 1 }.CloneG();
        Assert.True(copy.ContainsKey("A") && !copy.ContainsKey("a"));
        Assert.Equal(["b"], new Dictionary<string, int> { ["a"] = 1, ["b"] = 2 }.RemoveAllG(one => one.Value == 1).Keys);
    }
}
