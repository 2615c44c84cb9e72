namespace KXFrameWork.Common;

/// <summary>Gives the program its service container.</summary>
public sealed class ContainerLink : AbsDynamicLinkLibrary<ContainerLink>
{
    public static void Link()
    {
        if (!Linked("Container"))
            OrderedManualBootLoader.Add(typeof(ContainerImpl), 128, nameof(ContainerImpl), null, ContainerImpl.ColdBind);
    }
}
