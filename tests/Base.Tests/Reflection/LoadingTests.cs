using System.Reflection;
using Base.Tests.Reflection;

[assembly: KXPlugInController(typeof(LoadingTests.Controller))]

namespace Base.Tests.Reflection;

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
