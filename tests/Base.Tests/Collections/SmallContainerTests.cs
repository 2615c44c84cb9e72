/*
 * Tests small helpers and value types, one class for each area. SmallContainerTests covers
 * numbering and locks per type, a list that is cleared after use, and a lookup of interface
 * methods. KXEasyStackTests checks a stack of fixed size, TupleTests the text, hash and comparison
 * of KXTuple, and FluentTests the helpers for call chains. The tests work directly on the objects,
 * without a host; the numbering alone keeps state for the whole process.
 */
using System.Collections;

namespace Base.Tests.Collections;

public sealed class SmallContainerTests
{
    [Fact]
    public void Objects_of_a_class_are_numbered_by_all_threads()
    {
        var numbers = new int[1000];
        // Reading NextSeq takes a number, so 1000 parallel reads must give 0 to 999 without gaps
        // or repeats. The check holds only while nothing else reads the counter of this type.
        Parallel.For(0, numbers.Length, i => numbers[i] = SeqHelper<SmallContainerTests>.NextSeq);
        Assert.Equal(Enumerable.Range(0, numbers.Length), numbers.Order());
        // Each type argument has a counter of its own, so string starts at 0 after the 1000 reads
        // above.
        Assert.Equal(0, SeqHelper<string>.NextSeq);
        Assert.NotSame(SyncObj<SmallContainerTests>.I, SyncObj<string>.I);
    }

    [Fact]
    public void A_lent_list_is_empty_before_and_after()
    {
        var list = new ArrayList();
        // The constructor demands an empty list and Dispose clears it, so leftovers of one user
        // can't reach the next.
        using (new ListAutoClearner(list, "列表没有清空"))
            list.Add(1);
        Assert.Empty(list);
        list.Add(2);
        // The list still holds the 2 added outside a using block, and the exception carries the
        // text given by the caller.
        Assert.Equal("列表没有清空", Assert.Throws<Exception>(() => new ListAutoClearner(list, "列表没有清空")).Message);
    }

    [Fact]
    public void Methods_of_an_interface_are_known()
    {
        // The first type is the class, the second the interface: Dispose implements IDisposable,
        // while ToArray belongs to MemoryStream alone.
        Assert.True(MethodInfoHolder<MemoryStream, IDisposable>.Has(typeof(MemoryStream).GetMethod("Dispose", [])!));
        Assert.True(MethodInfoHolder<MemoryStream, IDisposable>.NotHas(typeof(MemoryStream).GetMethod("ToArray")!));
    }
}

public class KXEasyStackTests
{
    [Fact]
    public void Never_grows_and_never_gives_what_is_not_there()
    {
        var stack = new KXEasyStack<int>("s", 2);
        stack.Push(1);
        stack.Push(2);
        // The third push exceeds the capacity of 2 and is refused before it changes anything: the
        // next Pop still gives 2.
        Assert.Contains("溢出[s]", Assert.Throws<Exception>(() => stack.Push(3)).Message);
        Assert.Equal(2, stack.Pop());
        Assert.Equal(1, stack.Peek());

        // One item is still on the stack at this point, so Reset really has something to drop.
        stack.Reset();
        Assert.True(stack.Empty);
        Assert.Contains("空[s]", Assert.Throws<Exception>(() => stack.Pop()).Message);
    }
}

public sealed class TupleTests
{
    private static readonly KXTuple<int, int, int, int, int, int, int, KXTuple<int>> eight = new(1, 2, 3, 4, 5, 6, 7, KXTuple.Create(8));

    /// <summary>
    /// The hash is built as h * 31 + hash of the next item, and null counts as 0: (1, 2) gives 1 *
    /// 31 + 2 = 33 and (1, 0, 0) gives 31 * 31 = 961. Overflow wraps around, as the rows with
    /// int.MaxValue and with eight items show.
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
        // The first items tie at 1, so "b" against "a" decides. Any tuple sorts after null.
        Assert.Equal((1, 1, 0), (Math.Sign(b.CompareTo(a)), b.CompareTo(null), b.CompareTo(KXTuple.Create(1, "b"))));

        Assert.False(a.Equals(KXTuple.Create(1L, "a")));
        // Equals answers false for a tuple of another type, but CompareTo throws, whether an item
        // type or the number of items differs.
        Assert.Equal("other", Assert.Throws<ArgumentException>(() => b.CompareTo(KXTuple.Create(1L, "a"))).Message);
        Assert.Equal("other", Assert.Throws<ArgumentException>(() => b.CompareTo(KXTuple.Create(1))).Message);

        IKXStructuralEquatable plain = a;
        IEqualityComparer anyCase = StringComparer.OrdinalIgnoreCase;
        Assert.True(((IKXStructuralEquatable)KXTuple.Create("X")).Equals(KXTuple.Create("x"), anyCase));
        Assert.False(plain.Equals(KXTuple.Create(1, "A"), EqualityComparer<object>.Default));
    }

    [Fact]
    public void Further_items_stand_in_a_tuple()
    {
        // The compiler accepts an int as the eighth type, so the constructor has to check it at
        // run time.
        var e = Assert.Throws<ArgumentException>(() => new KXTuple<int, int, int, int, int, int, int, int>(1, 2, 3, 4, 5, 6, 7, 8));
        Assert.StartsWith("The last element of an eight element KXTuple must be a KXTuple.", e.Message);
        Assert.Equal("rest", e.ParamName);
        Assert.Null(new KXTuple<int, int, int, int, int, int, int, KXTuple<int>?>(1, 2, 3, 4, 5, 6, 7, null).Rest);
    }
}

public sealed class FluentTests
{
    [Fact]
    public void A_value_goes_through_a_chain()
    {
        var seen = new List<string?>();
        Action<string>? none = null;
        // Each link hands "abc" on, up to the final to. The null delegates do no harm, since go
        // tests for null and goIf looks at its condition first.
        Assert.Equal(6, "abc".go(none).G(seen.Add).VisitIf(s => s.Length == 3, seen.Add).goIf(false, (Func<string, int>)null!)
            .VisitIf(s => s.Length > 3, () => seen.Add("never")).to(s => s.Length * 2));
        Assert.Equal(["abc", "abc"], seen);

        Assert.Throws<NullReferenceException>(() => "abc".Visit(none!));
        // On a null receiver safego doesn't call its action and safeto returns the default of the
        // result type, 0 for int, so seen stays at two entries.
        Assert.Null(((string?)null).safego(seen.Add));
        Assert.Equal(0, ((string?)null).safeto(s => s!.Length));
        Assert.Equal(2, seen.Count);
    }

    [Fact]
    public void A_cast_never_loses_an_object()
    {
        Assert.Null(((object?)null).As<string>());
        Assert.Equal("a", ((object)"a").CastG<string>());
        Assert.Throws<InvalidCastException>(() => ((object)1).As<string>());
    }

    [Fact]
    public void What_an_action_throws_ends_in_its_handler()
    {
        Exception? caught = null;
        var error = new TimeoutException();
        // The exception must not leave this line, or the test would end before the assertion.
        new Action(() => throw error).catchgo(e => caught = e);
        Assert.Same(error, caught);
        Assert.False(new Func<int, bool>(i => i > 0).Not()(1));
    }
}
