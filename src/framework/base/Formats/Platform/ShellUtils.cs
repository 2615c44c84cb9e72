namespace KXFrameWork.Common;

/// <summary>The desktop around the program. A system without one refuses, as not supported.</summary>
public static class ShellUtils
{
    private static IWinShell Shell => Solo<IWinShell>.One ?? throw new NotSupportedException("没有桌面服务[IWinShell]");

    public static bool Open(string file) => Shell.Open(file);
    public static bool Open(string file, string path) => Shell.Open(file, path);

    public static uint CreateProcessWaitExit(string workingFolder, string fileName, string args) =>
        Shell.CreateProcessWaitExit(workingFolder, $"\"{fileName}\" {args}");
}
