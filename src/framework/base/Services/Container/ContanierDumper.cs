using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>The last boot step: writes down what is registered in the container.</summary>
[KXInitOnBoot(9999)]
public static class ContanierDumper
{
    public static bool Enable_Do() => KXRuntimeOptions.Has("Dump_ContainerInfo", false);

    [KXAutoInvokeMethod]
    public static void Do()
    {
        var file = PlatformAware.InTemp("Container.txt").CreateDirForFile();
        File.WriteAllLines(file, Container.Registed);
        Mini.Success("Container信息存入[{0}]", file);
    }
}
