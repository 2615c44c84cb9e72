namespace SaveableTests;

/// <summary>What the build writes down of saveable classes.</summary>
public class ClassTests
{
    [Theory]
    [InlineData(typeof(Sect))]
    [InlineData(typeof(Elder))]
    [InlineData(typeof(SaveableBeanDictionary<Disciple>))]
    [InlineData(typeof(SaveableNumberDictionary<float>))]
    [InlineData(typeof(SaveableStrDictionary))]
    public void The_build_sees_what_reflection_sees(Type type)
    {
        Assert.NotNull(SaveableClasses.Find(type));
        var written = Attributes(type);
        SPojoConfig.DisableBoost = true;
        try
        {
            Assert.Equal(Attributes(type), written);
        }
        finally
        {
            SPojoConfig.DisableBoost = false;
        }
    }

    [Fact]
    public void Objects_are_made_without_reflection()
    {
        var creator = new SPojoCreator("Test");
        var domain = SPojoDomain<Sect>.CreateSkyServer(new(DorrinContext.Default, null, creator), "T");
        domain.LoadRoot(Domains.Filled().SaveStr());
        Assert.False(creator.AnyUnboosted);
        Assert.Matches("SPojo创建\\[[1-9][0-9]*超/0快/0慢\\] SPojoList创建\\[[1-9][0-9]*超/0快/0慢\\]", creator.SpeedInfo);
    }

    /// <summary>That this compiles is half of the test.</summary>
    [Fact]
    public void Classes_that_the_build_cannot_make_are_left_to_reflection()
    {
        Assert.Null(SaveableClasses.Find(typeof(Named)));
        Assert.Null(SaveableClasses.Find(typeof(Hidden)));
        Assert.Equal(4, Domains.Server().Create<Hidden>().Age = 4);
    }

    private static IEnumerable<(string, int, Type, AttrTypeEnum, bool, bool)> Attributes(Type type) =>
        new SPojoTypeContext(DorrinContext.Default, null, SPojoCreator.Shared).TypesOf(type).Types.ToArray()
            .Select(static one => (one.AttrName, one.Index, one.Type, one.TypeEnum, one.Private, one.NeedFullControlToWrite));
}

file sealed class Hidden(SPojoDomain domain) : SaveablePojo(domain)
{
    public int Age { get => Get<int>(nameof(Age)); set => Save(nameof(Age), value); }
}

public sealed class Named(SPojoDomain domain) : SaveablePojo(domain)
{
    public required string? Name { get => Get(nameof(Name), null); set => Save(nameof(Name), value); }
}
