using System.Reflection;

namespace Base.Tests.Reflection;

public sealed class TypeTests
{
    private interface INamed
    {
        string Name();
    }

    [Mark("grandparent")]
    private class Grandparent : INamed
    {
        [Mark("field")] private readonly int kept = 1;
        [Mark("property")] protected virtual int Shown => kept;
        public string Name() => "";
    }

    private class Parent : Grandparent;

    [Mark("child")]
    private class Child : Parent
    {
        protected override int Shown => 2;
    }

    [Mark("a"), Mark("b")]
    private class Twice : Child;

    [AttributeUsage(AttributeTargets.All, AllowMultiple = true)]
    private sealed class MarkAttribute(string text) : Attribute
    {
        public string Text => text;
    }

    [Fact]
    public void The_nearest_annotation_counts()
    {
        Assert.Equal("grandparent", typeof(Parent).GetAttrNear<MarkAttribute>()!.Text);
        Assert.True(typeof(Child).TryGetAttrNear<MarkAttribute>(out var found) && found.Text == "child");
        Assert.Contains("有多个", Assert.Throws<Exception>(() => typeof(Twice).GetAttrNear<MarkAttribute>()).Message);
        Assert.Null(typeof(object).GetAttrNear<MarkAttribute>());
        Assert.False(typeof(Parent).SafeIsDefined(typeof(MarkAttribute)));
        Assert.False(typeof(Parent).TryGetAttrNoInherit<MarkAttribute>(out _));
        Assert.Equal(
            ["a", "b", "child", "grandparent"],
            ReflectionHelpers.GetCustomAttributesOrderd<MarkAttribute>(typeof(Twice)).Select(one => one.Text));
    }

    [Fact]
    public void Members_are_found_by_annotation_and_by_interface()
    {
        Assert.Equal(["kept", "Shown"], typeof(Grandparent).GetAllMembersOfAttr(typeof(MarkAttribute)).Select(one => one.Name));
        Assert.Equal(["Shown"], typeof(Child).GetAllMembersOfAttr(typeof(MarkAttribute)).Select(one => one.Name));
        Assert.Equal(["Name"], ReflectionHelpers.GetMethodsOfInterface<Grandparent, INamed>().Select(one => one.Name));
    }

    [Fact]
    public void Bases_and_interfaces_are_walked()
    {
        Assert.Equal([typeof(Parent), typeof(INamed), typeof(Grandparent), typeof(object)], typeof(Parent).GetAllTypes());
        Assert.Equal(typeof(Grandparent), typeof(Child).GetTopOf(typeof(INamed)));
        Assert.Equal(typeof(string), typeof(string).GetTopOfOrSelf(typeof(INamed)));
        Assert.Throws<Exception>(() => typeof(string).GetTopOf(typeof(INamed)));
    }

    [Fact]
    public void Types_are_ordered_for_generated_source()
    {
        Type[] ordered =
        [
            typeof(int), typeof(string), typeof(int[]), typeof(List<string>), typeof(Dictionary<string, int>),
            typeof(FakeHost), typeof(TypeTests), typeof(List<FakeHost>), typeof(Dictionary<string, FakeHost>),
        ];
        Assert.Equal(ordered, ordered.Reverse().OrderBy(one => one.GetNameForSortG(), StringComparer.Ordinal));
    }

    private static Dictionary<Version, List<FakeHost>[]> Complicated(CancellationToken token) => [];

    [Fact]
    public void Source_that_calls_a_method_gets_its_namespaces()
    {
        var method = typeof(TypeTests).GetMethod(nameof(Complicated), BindingFlags.Static | BindingFlags.NonPublic)!;
        Assert.Equal(
            ["Base.Tests", "System", "System.Collections.Generic", "System.Threading"],
            ReflectionHelpers.GetAllNamespaces(method, [], []).Order());
    }
}
