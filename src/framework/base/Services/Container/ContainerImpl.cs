namespace KXFrameWork.Common;

/// <summary>Installs the program's container, and makes others.</summary>
[KXInitOnBoot(128)]
public static class ContainerImpl
{
    [KXAutoInvokeMethod]
    public static void ColdBind()
    {
        Mini.ThrowIfFalse(Container.Locator is null, "Container.Locator 已经被设置过了：{0}", Container.Locator?.GetType());
        Container.Locator = CreateContainer("KX");
    }

    public static IContainer CreateContainer(string name) => new ContainerImplInner(name);
}
