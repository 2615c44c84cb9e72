/*
 * Checks placeholder formatting and value joining. Formatting must survive a ToString that formats
 * in turn, recover after a bad placeholder and allocate only its result; the first two tests
 * install a fake host before they format.
 */
namespace Base.Tests.Text;

public sealed class ThreadWriterTests
{
    private sealed class Nested
    {
        /// <summary>
        /// Calls f from inside an outer f.
        /// </summary>
        public override string ToString() => "<{0}>".f("inner");
    }

    [Fact]
    public void A_value_may_format_while_it_is_formatted() => FreshBase.Run(static () =>
    {
        new FakeHost().Use();
        Assert.False(StrModifyExts.F_NoCache);
        Assert.Equal("a<inner>b", "{0}{1}{2}".f("a", new Nested(), "b"));
        Assert.Throws<FormatException>(() => "{3}".f("a"));
        Assert.Equal("x", "{0}".f("x"));
    });

    [Fact]
    public void Only_the_result_is_allocated() => FreshBase.Run(static () =>
    {
        new FakeHost().Use();
        var (a, b) = (new string('a', 300), new string('b', 700));
        // The result has 300 + 1 + 700 = 1001 characters.
        Assert.Equal(Allocated.By(() => _ = new string('x', 1001)), Allocated.By(() => "{0}-{1}".f(a, b)));
    });

    [Fact]
    public void Values_are_joined_the_same_under_every_culture()
    {
        // Under de-DE a plain conversion would give 1,5.
        Culture.Run("de-DE", () => Assert.Equal("a1.5b", "a".AddG((object?)null, 1.5, "b")));
        Assert.Equal("a,,b", new[] { "a", null, "b" }.JoinGEx(","));
    }
}
