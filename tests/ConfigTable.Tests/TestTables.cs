using ConfigTables.Rows;

namespace ConfigTables;

/// <summary>Tables of a test's own.</summary>
internal static class TestTables
{
    public static CTContext NewContext(IKnowCTProtobufTypes? types = null, ICTDataLoader? loader = null, bool enableSubBeanIndex = false)
    {
        var services = ContainerImpl.CreateContainer("test");
        services.Register(_ => types ?? RowTypes.Instance, ReuseScope.Container, null);
        services.Register(_ => types as IKnowBaseBeanTopTypes ?? RowTypes.Instance, ReuseScope.Container, null);
        services.Register(_ => loader, ReuseScope.Container, null);
        var dorrin = new DorrinContext("test");
        dorrin.AddAssemblies("test", typeof(HeroRow).Assembly);
        return new("test", services, dorrin, enableSubBeanIndex);
    }
}
