using KXFrameWork.Component;
using KXFrameWork.SPojo.TestCase;

namespace KXFrameWork.Dynamic;

/// <summary>Saved objects, and the log that developers can have of them.</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class Saveable : AbsDynamicLinkLibraryAutoBootable<Saveable>
{
    public const string SaveableVer = "220804_DateTime";

    public static void Link()
    {
        if (Linked("Saveable", Link))
            return;
        Solo<IRunTimeDataDetailLog, RunTimeDataDetailLogImpl>.Bind();
        OrderedManualBootLoader.Add(
            typeof(SpojoDebugFacade), 1054, nameof(SpojoDebugFacade), SpojoDebugFacade.Enable_ColdBind, SpojoDebugFacade.ColdBind);
    }
}
