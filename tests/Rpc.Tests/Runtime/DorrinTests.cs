/*
 * Checks how DorrinContext turns a name into a type. Names as Type.ToString writes them and
 * registered names must give the very same Type object, while unknown or malformed ones give null
 * and don't throw.
 */
namespace Rpc.Tests.Runtime.Types;

public class DorrinTests
{
    private readonly DorrinContext dorrin = new("test");

    private sealed class Card;

    [Theory]
    [InlineData(typeof(int))]
    [InlineData(typeof(List<int>))]
    [InlineData(typeof(Dictionary<string, Card[]>))]
    [InlineData(typeof(Card[]))]
    public void A_type_is_found_by_its_own_name(Type type)
    {
        // Card[] is made of a type from this assembly, so the context has to know the assembly
        // first.
        dorrin.AddAssemblies("test", GetType().Assembly, null);
        Assert.Same(type, dorrin.LoadTypeCached(type.ToString()));
    }

    /// <summary>
    /// Null is also the answer to a name that carries its assembly, and to a known generic type
    /// with an unknown argument.
    /// </summary>
    [Theory]
    [InlineData("K7.Nobody")]
    [InlineData("System.Int32, System.Private.CoreLib")]
    [InlineData("System.Collections.Generic.List`1[K7.Nobody]")]
    [InlineData("[[,")]
    [InlineData("")]
    public void Other_names_are_nobody(string name) => Assert.Null(dorrin.LoadTypeCached(name));

    /// <summary>
    /// A parser that called itself for each of the million brackets would overflow the stack, which
    /// ends the process and can't be caught.
    /// </summary>
    [Fact]
    public void A_name_cannot_exhaust_the_stack() =>
        Assert.Null(dorrin.LoadTypeCached(string.Concat(Enumerable.Repeat("A`1[", 1_000_000))));

    /// <summary>The platform never forgets a type, and a peer can make up as many as it likes.</summary>
    [Fact]
    public void Types_made_of_others_have_a_limit()
    {
        // 101 enums make 101 × 101 = 10,201 pairs. The first 10,000 tuples are built and the other
        // 201 get null, while a plain name still works afterwards.
        var parts = typeof(string).Assembly.GetExportedTypes().Where(static one => one is { IsEnum: true, IsNested: false }).Take(101).ToList();
        Assert.Equal(101, parts.Count);
        var known = 0;
        foreach (var one in parts)
            foreach (var other in parts)
                known += dorrin.LoadTypeCached($"System.Tuple`2[{one},{other}]") is null ? 0 : 1;
        Assert.Equal(10_000, known);
        Assert.Same(typeof(int), dorrin.LoadTypeCached("System.Int32"));
    }

    [Fact]
    public void A_name_means_one_type()
    {
        // Registering the same pair twice is allowed. Another type under the same name throws, and
        // the name keeps its first type.
        dorrin.Register(typeof(Card), "card");
        dorrin.Register(typeof(Card), "card");
        Assert.Contains("注册了两个类型", Assert.Throws<MWCodeBugException>(() => dorrin.Register(typeof(int), "card")).Message);
        Assert.Same(typeof(Card), dorrin.LoadTypeCached("card"));
    }
}
