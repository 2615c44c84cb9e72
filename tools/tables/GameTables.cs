using KXFrameWork.ConfigTable.AppSupport;

namespace Tables;

/// <summary>The row types of the game, for those who write its tables.</summary>
internal static class GameTables
{
    public static CTContext New()
    {
        var services = ContainerImpl.CreateContainer("tables");
        services.Register<IKnowCTProtobufTypes>(static _ => KnowBaseBeanTypesImpl.Instance, ReuseScope.Container, null);
        services.Register<IKnowBaseBeanTopTypes>(static _ => KnowBaseBeanTypesImpl.Instance, ReuseScope.Container, null);
        var types = new DorrinContext("tables");
        types.AddAssemblies("Rows", typeof(KnowBaseBeanTypesImpl).Assembly);
        return new("tables", services, types, enableSubBeanIndex: false);
    }
}
