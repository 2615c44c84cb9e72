namespace KXFrameWork.Common;

/// <summary>The last boot step: writes down which service has which implementation.</summary>
public static class SoloDumper
{
    public static bool Enable_Do() => DynamicLinker.SaveSoloList;
    public static void Do() => DynamicLinker.SaveSoloListIf();
}
