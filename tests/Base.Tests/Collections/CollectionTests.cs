/*
 * Tests the extension methods for lists, arrays, sets, queues and dictionaries, mainly where they
 * differ from the standard library. CollectionTests covers null receivers, changes during a walk,
 * pooled snapshots, sorting and equality by item. DictionaryTests covers counters, values made on
 * demand, loose equality and conversion of nested dictionaries. The tests share no changing state;
 * only the snapshot test needs FreshBase and a FakeHost, since it watches the buffer pool.
 */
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
        // The action would fail the test, so passing proves that it isn't called for null.
        Assert.Null(list.ForEachG(_ => Assert.Fail()));
        Assert.Null(array.ToArrayG());
        // AppendG and AddrangeG create the missing collection and return it, so the caller must
        // use the result. The set keeps one of the two equal items.
        Assert.Equal([1], array.AppendG(1));
        Assert.Equal([1], set.AddrangeG([1, 1]));
        // An extension method can't replace the caller's variable, so list is still null here and
        // the loop below has nothing to walk.
        list.SafeAddRange([1]);
        foreach (var _ in list.EnumSnapshot("Test"))
            Assert.Fail();
    }

    [Fact]
    public void Lists_are_walked_as_long_as_they_were()
    {
        var list = new List<int> { 1, 2, 3 };
        // The length is taken once, at the start: three items are visited and three added, where a
        // length read anew each time would never be reached.
        list.ForEachG(list.Add);
        Assert.Equal([1, 2, 3, 1, 2, 3], list);
        // Six visits are planned, but each removes an item. After indexes 0, 1 and 2 only three
        // items are left, so index 3 is out of range.
        Assert.Throws<ArgumentOutOfRangeException>(() => list.ForEachG(one => list.Remove(one)));
        // Typed as IEnumerable the same list goes through its enumerator, which refuses to
        // continue after a change.
        Assert.Throws<InvalidOperationException>(() => list.AsEnumerable().ForEachG(list.Add));

        var order = new List<int>();
        // CountG walks an array from its end. The sizes of order are 1, 2 and 3 after 7, 6 and 5,
        // so the predicate is false just for 6 and the count is 2.
        Assert.Equal(2, new[] { 5, 6, 7 }.CountG(one => order.AddRangeG([one]).Count != 2));
        Assert.Equal([7, 6, 5], order);
    }

    [Fact]
    public void An_item_can_jump_the_queue()
    {
        var queue = new Queue<int>([1, 2, 3]);
        // Push puts 0 in front of the waiting items. EnqueueOrPush with true adds at the end, with
        // false at the front.
        Assert.Equal([0, 1, 2, 3, 4], queue.Push(0).EnqueueOrPush(true, 4));
        Assert.Equal([9], new Queue<int>().EnqueueOrPush(false, 9));
        Assert.Null(new Queue<string>().SafePeek());
    }

    [Fact]
    public void An_array_of_a_given_length_holds_no_more()
    {
        // The count is the length of the result: one item leaves the second place at its default
        // 0, while a third item for two places is an error.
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
        // Items are cast, not converted: "a" and null pass as strings, the boxed 1 does not.
        Assert.Throws<InvalidCastException>(() => new List<string?>().AddRangeG(list));
        var count = 0;
        // EnumNoGC tolerates a change and also visits what was added: three items plus one make
        // four. The enumerator of ArrayList itself would throw here.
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
        // Removing from the list during the loop is allowed because the loop walks a copy. Both
        // items go, so the 3 added by the next loop is the only one left.
        foreach (var one in list.EnumSnapshot("Test"))
            list.Remove(one);
        foreach (var one in new ArrayList { 3 }.EnumSnapshot2("Test"))
            list.Add((int)one!);
        Assert.Equal([3], list);

        var pooled = list.ToPooledList("Test");
        // Passed by ref, so the variable may hold another list afterwards; Dispose has to be
        // called on pooled after this call. The old item 3 is replaced, not kept.
        Assert.Equal([4, 5], new List<int> { 4, 5 }.MirrorToPooled(ref pooled).ToList());
        pooled.Dispose();
        // The source fails after its first item, when the copy has already begun, so the pooled
        // memory must be given back without the caller ever receiving a list.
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
        // The same seed gives the same result only if SHUFFLE draws and swaps just as
        // Random.Shuffle does, so the number and order of draws are part of the contract.
        new Random(7).Shuffle(expected);
        Assert.Equal(expected, items.Shuffle(new Random(7)));
        // One item needs no draw, so the null generator isn't touched.
        new[] { 1 }.Shuffle(null!);
    }

    [Fact]
    public void Order_can_ignore_the_culture()
    {
        // Ordinal order goes by character code, "B" (66) before "a" (97). SortC without a
        // comparison follows the current culture, hence the fixed en-US.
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
        // The third argument limits the comparison to that many leading bytes. A limit beyond the
        // shorter array gives false rather than an exception, and -1 gives true whatever the
        // contents.
        Assert.True(bytes.EqualsG([1, 2], 2) && !bytes.EqualsG([1, 2], 3) && bytes.EqualsG([], -1));
        // With offset and count the whole left array is compared with a range of the right one:
        // {2, 3} matches two bytes from index 1, but three bytes can't match a range of two.
        Assert.True(none.EqualsG(bytes, 0, 0) && new byte[] { 2, 3 }.EqualsG(bytes, 1, 2) && !bytes.EqualsG(bytes, 0, 2));
        // Offset 1 plus count 3 ends at 4, past the three bytes, and that throws.
        Assert.Throws<ArgumentOutOfRangeException>(() => bytes.EqualsG(bytes, 1, 3));

        // Numbers compare as with ==: 0.0 equals -0.0 although their bits differ, and NaN doesn't
        // equal itself, although double.Equals would say so.
        Assert.True(new List<double> { 0.0 }.EqualsG([-0.0]) && !new[] { double.NaN }.EqualsG([double.NaN]));
        Assert.True(!new[] { float.NaN }.EqualsG([float.NaN]) && new[] { "a", null }.EqualsG(["a", null]));
        // Untyped items are compared without conversion, so an int 1 differs from a long 1.
        Assert.True(new ArrayList { 1, null }.EqualsG0(new object?[] { 1, null }) && !new[] { 1 }.EqualsG0(new[] { 1L }));
        // Duplicates don't count in a set comparison, and null counts as empty, unlike in EqualsG
        // above.
        Assert.True(new[] { 1, 1, 2 }.SafeSetEquals(new[] { 2, 1 }) && ((ArrayList?)null).SafeSetEquals(new ArrayList()));
    }

    [Fact]
    public void Nested_data_reads_well()
    {
        // Nested collections are written out in turn, and each value is quoted, the inner list as
        // a whole too.
        Assert.Equal("{ a='['1', '2']' }", new Hashtable { ["a"] = new[] { 1, 2 } }.ToStringG());
        Assert.Equal("[]{ }", new ArrayList().ToStringG() + new Hashtable().ToStringG());
    }

    [Fact]
    public void A_copied_dictionary_compares_keys_as_usual()
    {
        // The copy gets the default comparer, so a lookup that ignored case in the source becomes
        // case-sensitive.
        var copy = new Dictionary<string, int>(StringComparer.OrdinalIgnoreCase) { ["A"] = 1 }.CloneG();
        Assert.True(copy.ContainsKey("A") && !copy.ContainsKey("a"));
        Assert.Equal(["b"], new Dictionary<string, int> { ["a"] = 1, ["b"] = 2 }.RemoveAllG(one => one.Value == 1).Keys);
    }
}

public sealed class DictionaryTests
{
    [Fact]
    public void Counters_live_in_dictionaries()
    {
        var counts = new Dictionary<string, int>();
        // Inc treats a missing key as 0. Tuple items are evaluated from left to right, so the four
        // calls form one sequence.
        Assert.Equal((1, 2, 1, 0), (counts.Inc("a"), counts.Inc("a"), counts.Dec("a"), counts.Dec("a")));
        counts.AddValue("b", -5);
        Assert.Equal((0, -5), (counts["a"], counts["b"]));
        Assert.Equal("当前字典没有[c]", Assert.Throws<Exception>(() => counts.Dec("c")).Message);
        Assert.Equal(2, counts.Count);
    }

    [Fact]
    public void A_missing_value_is_made_once()
    {
        var dict = new Dictionary<int, string?>();
        Assert.Throws<TimeoutException>(() => dict.GetOrAdd(1, () => throw new TimeoutException()));
        // A stored null counts as present, so the next call returns it and doesn't ask its
        // factory.
        Assert.Null(dict.GetOrAdd(1, () => null));
        Assert.Null(dict.GetOrAdd(1, () => "again"));
        Assert.Equal(("2", "state"), (dict.GetOrAdd(2, key => key.ToString()), dict.GetOrAdd(3, "state", state => state)));
        Assert.Empty(new Dictionary<int, List<int>>().GetOrAdd(1));

        var nested = new Dictionary<int, Dictionary<int, int>> { [1] = new() { [2] = 0, [3] = 4 } };
        Assert.True(nested.ContainsNonDefault(1, 3) && !nested.ContainsNonDefault(1, 2) && !nested.ContainsNonDefault(9, 3));
        Assert.True(nested.TryGetValue(1, 3, out var four) && four == 4);
    }

    private enum Rank { Third = 3 }

    /// <summary>
    /// Rows for EqualsObject, each tried in both directions by the test below. Numbers, numeric
    /// text and enum values meet by value, but an enum doesn't equal its name.
    /// </summary>
    public static TheoryData<object?, object?, bool> Values => new()
    {
        { null, null, true },
        { "", null, false },
        { 1, 1.0, true },
        { 1L, "1", true },
        { Rank.Third, 3, true },
        { "Third", Rank.Third, false },
        { new[] { 1, 2 }, new List<string> { "1", "2" }, true },
        { new[] { 1, 2 }, new[] { 2, 1 }, false },
        { new Hashtable { ["k"] = new[] { 1 } }, new Dictionary<string, object> { ["k"] = new[] { 1.0 } }, true },
        { new Hashtable { ["k"] = null }, new Hashtable { ["j"] = null }, true },
        { new Hashtable { ["a"] = 1 }, new Hashtable { ["a"] = 1, ["b"] = 2 }, false },
        { new Hashtable(), "", false },
    };

    [Theory]
    [MemberData(nameof(Values))]
    public void What_reads_the_same_is_loosely_equal(object? a, object? b, bool equal)
    {
        Assert.Equal((equal, equal), (a.EqualsObject(b), b.EqualsObject(a)));
    }

    [Fact]
    public void Sets_and_dictionaries_are_equal_in_any_order()
    {
        HashSet<int> set = [1, 2];
        // A list of three items can't equal a set of two; the same items behind Select are
        // compared as a set.
        Assert.False(set.EqualsG(new List<int> { 1, 1, 2 }));
        Assert.True(set.EqualsG(new[] { 1, 1, 2 }.Select(one => one)));

        var dict = new Dictionary<string, int> { ["a"] = 1, ["b"] = 2 };
        Assert.True(dict.EqualsG(new() { ["b"] = 2, ["a"] = 1 }) && !dict.EqualsG(new() { ["b"] = 2, ["c"] = 1 }));
        Assert.True(dict.EqualsG(new() { ["b"] = 12, ["a"] = 11 }, (x, y) => (x - y) % 10) && !dict.EqualsG(null));
        Assert.False(new Hashtable().EqualHashTable(null));
        Assert.True(dict.KVEqualsG([new("b", 2), new("a", 1)]));
        // A repeated key is reported as an exception instead of as unequal.
        Assert.Throws<ArgumentException>(() => dict.KVEqualsG([new("b", 2), new("b", 2)]));
    }

    [Fact]
    public void Nested_dictionaries_change_their_kind_at_all_levels()
    {
        var dict = new Dictionary<string, Dictionary<string, string>> { ["b"] = new() { ["y"] = "2", ["x"] = "1" }, ["a"] = [] };
        Assert.Equal(["a", "b"], dict.ToSorted().Keys);
        Assert.Equal(["x", "y"], dict.ToSorted()["b"].Keys);

        var table = dict.ToHashtable();
        Assert.Equal("1", ((Hashtable)table["b"]!)["x"]);
        Assert.Equal("2", table.ToStrDictDict()["b"]["y"]);
        Assert.Equal(["x", "y"], Assert.IsType<SortedDictionary<string, object?>>(table.ToSortedStrDict()["b"]).Keys);
        // The outer value 1 is no dictionary, so it can't become an inner level.
        Assert.ThrowsAny<Exception>(() => new Hashtable { ["a"] = 1 }.ToStrDictDict());

        var counts = new Dictionary<string, int> { ["a"] = 1, ["b"] = 3, ["c"] = 2 };
        Assert.Equal(["b", "c"], counts.ToListOrdered((_, count) => count > 1).Select(one => one.Str));
    }
}
