namespace Base.Tests.Reflection;

public sealed class SourceNameTests
{
    private class Generic<T>
    {
        public class Inner;
    }

    [Theory]
    [InlineData(null, "", "")]
    [InlineData(typeof(int?), "int?", "int?")]
    [InlineData(typeof(List<string>[]), "List<string>[]", "List<string>[]")]
    [InlineData(typeof(Dictionary<string, int>), "Dictionary<string, int>", "Dictionary<string, int>")]
    [InlineData(typeof(Task<FakeHost>), "Task<Base.Tests.FakeHost>", "Task<FakeHost>")]
    [InlineData(typeof(Generic<int>), "Base.Tests.Reflection.SourceNameTests.Generic<int>", "SourceNameTests.Generic<int>")]
    [InlineData(typeof(Generic<int>.Inner), "Base.Tests.Reflection.SourceNameTests.Generic`1.Inner[System.Int32]", "SourceNameTests.Generic`1.Inner[System.Int32]")]
    [InlineData(typeof(Version), "Version", "Version")]
    [InlineData(typeof(Generic<>), "Base.Tests.Reflection.SourceNameTests.Generic<T>", "SourceNameTests.Generic<T>")]
    public void Types_are_named_as_in_source(Type? type, string withNamespace, string without)
    {
        Assert.Equal(withNamespace, type.GetSourceName());
        Assert.Equal(without, type.GetSourceName(false));
    }
}
