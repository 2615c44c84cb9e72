/*
 * Tests the text, hash, equality and order of KXTuple, which holds up to seven items directly and
 * further ones in a nested tuple. The rows of Forms fix exact texts and hash values, so a change
 * to either calculation fails here.
 */
using System.Collections;

namespace Base.Tests.Collections;

public sealed class TupleTests
{
    /// <summary>
    /// The eighth item must itself be a tuple, so 8 is wrapped.
    /// </summary>
    private static readonly KXTuple<int, int, int, int, int, int, int, KXTuple<int>> eight = new(1, 2, 3, 4, 5, 6, 7, KXTuple.Create(8));

    /// <summary>
    /// Null is written as nothing, which leaves "(1, )", and the nested tuple keeps its own
    /// parentheses. Its hash, 8, enters like any item: 947656708 * 31 + 8 wraps around to
    /// -687413116.
    /// </summary>
    public static TheoryData<KXTuple, string, int> Forms => new()
    {
        { KXTuple.Create<string?>(null), "()", 0 },
        { KXTuple.Create(1, (string?)null), "(1, )", 31 },
        { KXTuple.Create(1, 2), "(1, 2)", 33 },
        { KXTuple.Create(1, 0, 0), "(1, 0, 0)", 961 },
        { new KXTuple<int, int, int, int, int, int, int>(1, 1, 1, 1, 1, 1, 1), "(1, 1, 1, 1, 1, 1, 1)", 917_087_137 },
        { new KXTuple<int, int, int, int, int, int, int>(int.MaxValue, 0, 0, 0, 0, 0, 0), "(2147483647, 0, 0, 0, 0, 0, 0)", 1_259_979_967 },
        { eight, "(1, 2, 3, 4, 5, 6, 7, (8))", -687_413_116 },
    };

    [Theory]
    [MemberData(nameof(Forms))]
    public void Text_and_hash_come_from_the_items(KXTuple tuple, string text, int hash)
    {
        Assert.Equal((text, hash), (tuple.ToString(), tuple.GetHashCode()));
    }

    [Fact]
    public void Tuples_of_one_type_are_compared_item_by_item()
    {
        var a = KXTuple.Create(1, "a");
        IComparable b = KXTuple.Create(1, "b");
        Assert.True(a.Equals(KXTuple.Create(1, "a")) && !a.Equals(b) && !a.Equals(null));
        Assert.Equal((1, 1, 0), (Math.Sign(b.CompareTo(a)), b.CompareTo(null), b.CompareTo(KXTuple.Create(1, "b"))));

        Assert.False(a.Equals(KXTuple.Create(1L, "a")));
        // The exact message is "other", so the exception has no parameter name, which .NET would
        // append to the text.
        Assert.Equal("other", Assert.Throws<ArgumentException>(() => b.CompareTo(KXTuple.Create(1L, "a"))).Message);
        Assert.Equal("other", Assert.Throws<ArgumentException>(() => b.CompareTo(KXTuple.Create(1))).Message);

        IKXStructuralEquatable plain = a;
        IEqualityComparer anyCase = StringComparer.OrdinalIgnoreCase;
        // The comparer passed in decides about each item: ignoring case "X" equals "x", while the
        // default comparer below keeps "a" and "A" apart.
        Assert.True(((IKXStructuralEquatable)KXTuple.Create("X")).Equals(KXTuple.Create("x"), anyCase));
        Assert.False(plain.Equals(KXTuple.Create(1, "A"), EqualityComparer<object>.Default));
    }

    [Fact]
    public void Further_items_stand_in_a_tuple()
    {
        var e = Assert.Throws<ArgumentException>(() => new KXTuple<int, int, int, int, int, int, int, int>(1, 2, 3, 4, 5, 6, 7, 8));
        // StartsWith is needed because .NET adds the parameter name to the message.
        Assert.StartsWith("The last element of an eight element KXTuple must be a KXTuple.", e.Message);
        Assert.Equal("rest", e.ParamName);
        // A null rest is accepted where an int was refused.
        Assert.Null(new KXTuple<int, int, int, int, int, int, int, KXTuple<int>?>(1, 2, 3, 4, 5, 6, 7, null).Rest);
    }
}
