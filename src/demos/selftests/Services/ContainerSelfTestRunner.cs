namespace KXFrameWork.Interface.IOC;

/// <summary>Later registrations of a service replace earlier ones, with a name and without.</summary>
public static class ContainerSelfTestRunner
{
    public static void SelfTest()
    {
        var container = ContainerImpl.CreateContainer(nameof(ContainerSelfTestRunner));
        foreach (var name in new[] { "dummy1", "dummy11" })
        {
            container.Register<IDummy>(_ => new Dummy0(name), ReuseScope.Container, null);
            Check.Equal(name, container.Resolve<IDummy>()?.Name);
        }
        foreach (var name in new[] { "dummy2", "dummy21" })
        {
            container.Register<IDummy>("PK", _ => new Dummy0(name), ReuseScope.Container, null);
            Check.Equal(name, container.ResolveNamed<IDummy>("PK")?.Name);
        }
        Check.Equal("dummy11", container.Resolve<IDummy>()?.Name);
    }

    private interface IDummy
    {
        string Name { get; }
    }

    private sealed record Dummy0(string Name) : IDummy;
}
