namespace KXFrameWork.Common;

/// <summary>Lets the program bind what it has.</summary>
[KXInitOnBoot(1024), KXExcludeFromScan]
public static class AppIceBindBooter
{
    public static bool Enable_Do() => The<IAppIceBindArgs>.May?.AppIceBind is not null;
    public static void Do() => The<IAppIceBindArgs>.One.AppIceBind!();
}
