/*
 * Tests the chaining, casting and exception helpers that can be called on a value or a delegate.
 */
namespace Base.Tests.Collections;

public sealed class FluentTests
{
    [Fact]
    public void A_value_goes_through_a_chain()
    {
        var seen = new List<string?>();
        Action<string>? none = null;
        // A null action is skipped by go, and a false condition keeps goIf from touching its null
        // function. G and the first VisitIf record "abc" once each, and to ends the chain with 3 *
        // 2 = 6.
        Assert.Equal(6, "abc".go(none).G(seen.Add).VisitIf(s => s.Length == 3, seen.Add).goIf(false, (Func<string, int>)null!)
            .VisitIf(s => s.Length > 3, () => seen.Add("never")).to(s => s.Length * 2));
        Assert.Equal(["abc", "abc"], seen);

        // Visit, unlike go, insists on an action.
        Assert.Throws<NullReferenceException>(() => "abc".Visit(none!));
        Assert.Null(((string?)null).safego(seen.Add));
        Assert.Equal(0, ((string?)null).safeto(s => s!.Length));
        Assert.Equal(2, seen.Count);
    }

    [Fact]
    public void A_cast_never_loses_an_object()
    {
        Assert.Null(((object?)null).As<string>());
        Assert.Equal("a", ((object)"a").CastG<string>());
        // Differs from the as operator, which would turn the wrong type into null.
        Assert.Throws<InvalidCastException>(() => ((object)1).As<string>());
    }

    [Fact]
    public void What_an_action_throws_ends_in_its_handler()
    {
        Exception? caught = null;
        var error = new TimeoutException();
        // The handler gets the same exception object, and nothing is thrown on to the caller.
        new Action(() => throw error).catchgo(e => caught = e);
        Assert.Same(error, caught);
        Assert.False(new Func<int, bool>(i => i > 0).Not()(1));
    }
}
