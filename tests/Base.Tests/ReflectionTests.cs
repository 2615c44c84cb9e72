using System.Reflection;
using Base.Tests.Reflection;

[assembly: KXPlugInController(typeof(LoadingTests.Controller))]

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

public sealed class AccessorTests
{
    private class Room
    {
        public int Size { get; set; }
        public string? Name { get; private set; }
        public int Doors => 2;
        public int Broken => throw new TimeoutException();
    }

    private struct Spot
    {
        public int X { get; set; }
    }

    [Fact]
    public void Properties_are_read_and_written_by_name()
    {
        var room = new Room();
        typeof(Room).GetFastSetterG("Size")!(room, 5);
        typeof(Room).GetFastSetterG("Name")!(room, "hall");
        Assert.Equal([5, "hall"], [typeof(Room).GetFastGetterG("Size")!(room), typeof(Room).GetFastGetterG("Name")!(room)]);
        Assert.Same(typeof(Room).GetFastGetterG("Size"), typeof(Room).GetFastGetterG("Size"));
        Assert.Null(typeof(Room).GetFastGetterG("Missing"));
        Assert.Null(typeof(Room).GetFastSetterG("Doors"));
        Assert.Throws<TimeoutException>(() => typeof(Room).GetFastGetterG("Broken")!(room));

        object spot = new Spot();
        typeof(Spot).GetFastSetterG("X")!(spot, 3);
        Assert.Equal(3, ((Spot)spot).X);
    }

    [Fact]
    public void Every_way_to_make_a_setter_behaves_the_same()
    {
        var size = typeof(Room).GetProperty("Size")!;
        Action<Room, object?>[] setters =
        [
            SetterUtils0.MakeSetterDelegate(typeof(Room), size)!,
            SetterUtils0.MakeSetterDelegate<Room>(size)!,
            SetterUtils1.MakeSetterDelegate<Room>(size)!,
        ];
        Assert.All(setters, set =>
        {
            var room = new Room();
            set(room, 7);
            Assert.Equal(7, room.Size);
            Assert.Throws<InvalidCastException>(() => set(room, "7"));
        });
        foreach (var closed in new[] { "Name", "Doors" }.Select(one => typeof(Room).GetProperty(one)!))
            Assert.Equal([null, null], new object?[]
            {
                SetterUtils0.MakeSetterDelegate<Room>(closed), SetterUtils1.MakeSetterDelegate<Room>(closed),
            });
    }

    [Theory]
    [InlineData(typeof(int), 0)]
    [InlineData(typeof(int?), null)]
    [InlineData(typeof(string), null)]
    public void Types_have_a_default(Type type, object? value) => Assert.Equal(value, type.GetDefaultG());

    [Fact]
    public void Each_constructor_of_a_type_is_its_own()
    {
        var activator = new FastActivatorG();
        Assert.Equal(16, activator.Create<List<int>>(16).Capacity);
        Assert.Equal([1, 2], activator.Create<List<int>>(new[] { 1, 2 }));
        Assert.Empty(activator.Create<List<int>>());
        Assert.Same(activator.GetActivator(typeof(List<int>), 1), activator.GetActivatorByParamTypes(typeof(List<int>), typeof(int)));
        Assert.Equal(new DateTime(5), activator.Create<DateTime>(5));
        Assert.Contains("List<int>(string)", Assert.Throws<MissingMethodException>(() => activator.Create<List<int>>("x")).Message);
    }
}

public sealed class LoadingTests
{
    private interface IThing;
    private interface IOther;

    public class Thing : IThing
    {
        public static bool Ready() => true;
        public static int Twice(int number) => number * 2;
        public static void Boot() => booted = true;
        private static bool Hidden() => false;
        private static bool Wrong(int number) => number > 0;
    }

    private sealed class Single : KXSingleton<Single>, IOther;

    private sealed class Keyed : IThing
    {
        private Keyed() { }
    }

    private static bool booted;
    private static Assembly Module => typeof(LoadingTests).Assembly;

    [Theory]
    [InlineData("Nothing", "[Base.Tests]找不到Type[")]
    [InlineData(nameof(Single), "失败 [")]
    [InlineData(nameof(Keyed), "无法new ")]
    public void What_can_t_be_loaded_is_told(string name, string told)
    {
        Assert.Null(Module.LoadByNameFromAssembly<IThing>(typeof(LoadingTests) + "+" + name, out var msg));
        Assert.StartsWith(told, msg);
    }


    private sealed class LostBean : IOCDynamicBean<LostBean, IThing>
    {
        protected override string AssemblyName => "Nowhere";
        protected override string ClassFullName => "Thing";
    }

    [Fact]
    public void A_class_becomes_a_service_by_name() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        MainAssembly(host);
        ContainerImpl.ColdBind();
        Assert.Same(Single.Instance, ReflectionHelpers.LoadByNameFromMainAssembly<IOther>(typeof(Single).FullName!, out _));
        Assert.True(ReflectionHelpers.TryRegisterThisTypeInMainAssembly<IOther>(typeof(Single).FullName!, out _));
        Assert.Same(Single.Instance, Solo<IOther>.One);
        Assert.True(ReflectionHelpers.TryRegisterThisTypeInMainAssembly<IThing>(typeof(Thing).FullName!, out _));
        Assert.IsType<Thing>(Container.Resolve<IThing>());
        LostBean.Do();
        Assert.Contains("warn 找不到Assembly [Nowhere]", host.Lines);
    });

    [Fact]
    public void Static_methods_are_called_by_name() => FreshBase.Run(static () =>
    {
        MainAssembly(FakeHost.Use());
        var name = typeof(Thing).FullName!;
        Assert.Equal(6, Module.InvokeG(name, "Twice", 3));
        Assert.Null(Module.InvokeG(name, "Thrice", 3));
        Assert.Equal(6, ReflectionHelpers.LoadAndExecuteStaticInMainAssembly(name, "Twice", 3));
        Assert.Throws<Exception>(() => ReflectionHelpers.LoadAndExecuteStaticInMainAssembly(name, "Thrice", 3));
        Assert.False(typeof(Thing).TryInvokeStaticPredictMethod("Hidden", true, out var exists) || !exists);
        Assert.True(typeof(Thing).TryInvokeStaticPredictMethod("Wrong", true, out exists) && !exists);

        ReflectionHelpers.RegisterThisTypeInMainAssemblyToOrderedManualBootLoader(name, 1, "Ready", "Boot");
        OrderedManualBootLoader.Do();
        Assert.True(booted);
    });

    private static void MainAssembly(FakeHost host) => host.MainAssembly = Module;

    public sealed class Controller : IPluginController
    {
        public static string? Heard { get; private set; }

        public void OnLoad(
            bool cleanPluginMode, string pk, string allPluginsPersistentRootFolder, string plugInFolder, string configJson) =>
            Heard = "load " + configJson;

        public void OnUnload(bool newVerLoaded, string reason) => throw new TimeoutException();
        public void OnLoadInMainDomain(bool cleanPluginMode, string pk, string allPluginsPersistentRootFolder) => Heard = pk;
    }

    [Fact]
    public void A_plug_in_hears_of_its_life_and_can_t_harm_others() => FreshBase.Run(static () =>
    {
        var host = FakeHost.Use();
        Module.TryInvokePluginLoad(true, "pk", "", "", "{}");
        Assert.Equal("load {}", Controller.Heard);
        Module.TryInvokePluginUnload(false, "");
        Assert.Single(host.Lines, one => one.StartsWithG("error TryInvoke"));
        Module.TryInvokePluginLoadInMainDomain(true, "pk", "");
        Assert.Equal("pk", Controller.Heard);
    });
}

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
