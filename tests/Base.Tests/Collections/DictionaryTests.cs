/*
 * Tests the dictionary extensions: counters, values made on demand, equality and changes of
 * dictionary type. Each test builds its own dictionaries, so they can run in any order. The loose
 * comparison is driven by the rows of Values, while the others walk through a short sequence of
 * calls whose order matters.
 */
using System.Collections;

namespace Base.Tests.Collections;

public sealed class DictionaryTests
{
    [Fact]
    public void Counters_live_in_dictionaries()
    {
        var counts = new Dictionary<string, int>();
        Assert.Equal((1, 2, 1, 0), (counts.Inc("a"), counts.Inc("a"), counts.Dec("a"), counts.Dec("a")));
        counts.AddValue("b", -5);
        Assert.Equal((0, -5), (counts["a"], counts["b"]));
        // Dec needs an existing key, unlike Inc and AddValue, which start from 0. The failed call
        // adds nothing, so the count stays at "a" and "b".
        Assert.Equal("当前字典没有[c]", Assert.Throws<Exception>(() => counts.Dec("c")).Message);
        Assert.Equal(2, counts.Count);
    }

    [Fact]
    public void A_missing_value_is_made_once()
    {
        var dict = new Dictionary<int, string?>();
        Assert.Throws<TimeoutException>(() => dict.GetOrAdd(1, () => throw new TimeoutException()));
        Assert.Null(dict.GetOrAdd(1, () => null));
        // Shows that presence is decided by the key: the null stored by the call before is
        // returned and "again" is never made.
        Assert.Null(dict.GetOrAdd(1, () => "again"));
        // The factory can receive the key or a state argument, which lets a lambda work without
        // capturing variables.
        Assert.Equal(("2", "state"), (dict.GetOrAdd(2, key => key.ToString()), dict.GetOrAdd(3, "state", state => state)));
        // Without a factory, a new empty list is created for the missing key.
        Assert.Empty(new Dictionary<int, List<int>>().GetOrAdd(1));

        var nested = new Dictionary<int, Dictionary<int, int>> { [1] = new() { [2] = 0, [3] = 4 } };
        // False covers two cases: the inner value is there but 0, as for (1, 2), or the outer key
        // is missing, as for (9, 3).
        Assert.True(nested.ContainsNonDefault(1, 3) && !nested.ContainsNonDefault(1, 2) && !nested.ContainsNonDefault(9, 3));
        Assert.True(nested.TryGetValue(1, 3, out var four) && four == 4);
    }

    /// <summary>
    /// The value 3 is what the rows compare, against the number 3 and against the text "Third".
    /// </summary>
    private enum Rank { Third = 3 }

    /// <summary>
    /// Lists must agree in order, their items again loosely, so { 1, 2 } matches { "1", "2" }. For
    /// dictionaries a null value equals a missing key, as long as the number of entries agrees: { k
    /// = null } matches { j = null }, but an additional b = 2 doesn't.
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
        // Both directions are checked together, since the comparison has to be symmetric whichever
        // type stands on the left.
        Assert.Equal((equal, equal), (a.EqualsObject(b), b.EqualsObject(a)));
    }

    [Fact]
    public void Sets_and_dictionaries_are_equal_in_any_order()
    {
        HashSet<int> set = [1, 2];
        Assert.False(set.EqualsG(new List<int> { 1, 1, 2 }));
        Assert.True(set.EqualsG(new[] { 1, 1, 2 }.Select(one => one)));

        var dict = new Dictionary<string, int> { ["a"] = 1, ["b"] = 2 };
        Assert.True(dict.EqualsG(new() { ["b"] = 2, ["a"] = 1 }) && !dict.EqualsG(new() { ["b"] = 2, ["c"] = 1 }));
        // The comparison returns 0 for equal values: 12 and 2, like 11 and 1, differ by 10, and 10
        // % 10 is 0.
        Assert.True(dict.EqualsG(new() { ["b"] = 12, ["a"] = 11 }, (x, y) => (x - y) % 10) && !dict.EqualsG(null));
        Assert.False(new Hashtable().EqualHashTable(null));
        Assert.True(dict.KVEqualsG([new("b", 2), new("a", 1)]));
        Assert.Throws<ArgumentException>(() => dict.KVEqualsG([new("b", 2), new("b", 2)]));
    }

    [Fact]
    public void Nested_dictionaries_change_their_kind_at_all_levels()
    {
        var dict = new Dictionary<string, Dictionary<string, string>> { ["b"] = new() { ["y"] = "2", ["x"] = "1" }, ["a"] = [] };
        // Sorting reaches the inner level as well: "y" was inserted before "x" but comes after it.
        Assert.Equal(["a", "b"], dict.ToSorted().Keys);
        Assert.Equal(["x", "y"], dict.ToSorted()["b"].Keys);

        var table = dict.ToHashtable();
        Assert.Equal("1", ((Hashtable)table["b"]!)["x"]);
        Assert.Equal("2", table.ToStrDictDict()["b"]["y"]);
        // IsType demands exactly this type, so the inner Hashtable must have been converted too,
        // not merely wrapped.
        Assert.Equal(["x", "y"], Assert.IsType<SortedDictionary<string, object?>>(table.ToSortedStrDict()["b"]).Keys);
        Assert.ThrowsAny<Exception>(() => new Hashtable { ["a"] = 1 }.ToStrDictDict());

        var counts = new Dictionary<string, int> { ["a"] = 1, ["b"] = 3, ["c"] = 2 };
        // The filter drops "a", whose count of 1 isn't above 1.
        Assert.Equal(["b", "c"], counts.ToListOrdered((_, count) => count > 1).Select(one => one.Str));
    }
}
