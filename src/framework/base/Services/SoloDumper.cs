namespace KXFrameWork.Common;

/// <summary>The last boot step: writes down which service has which implementation.</summary>
[KXInitOnBoot(9999)]
public static class SoloDumper
{
    public static bool Enable_Do() => DynamicLinker.SaveSoloList;

    [KXAutoInvokeMethod]
    public static void Do() => DynamicLinker.SaveSoloListIf();
}
