using KXFrameWork.ConfigTable.AppSupport;
using KXProtoBuf;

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

/// <summary>The few messages that the tool writes do without generated accessors.</summary>
internal sealed class NoAccessors : IDefaultProtobufBooster
{
    public string Usage => "";

    public void Do(Booster booster) { }
    public void ResetUsage() { }
    public void ResetPoolBuffer() { }
    public void WarmUp(bool trace, out float t1, out float t2) => t1 = t2 = 0;
}
