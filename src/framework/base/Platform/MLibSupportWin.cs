using System.Reflection;

namespace MLib;

public sealed class MLibSupportWin : IMLibSupport
{
    public static readonly MLibSupportWin Instance = new();

    private MLibSupportWin() { }

    public Assembly? MainAssembly => MainAsmHolder.MainAsmUserDefined ?? Assembly.GetEntryAssembly();
    public string? DeviceIdLong => null;
    public string? DeviceSimpleInfo => null;
    public string? ProjectRoot { get; } = MLibSupportConfigWin.ProjectRoot ?? "./";
    public string? TempRoot { get; } = MLibSupportConfigWin.TempRoot;

    public string GetSysUser()
    {
        try
        {
            var program = Path.GetFileNameWithoutExtension(Assembly.GetEntryAssembly()?.Location);
            return $"{program}.{ShortUser(Environment.UserName)}.{Environment.MachineName}";
        }
        catch (Exception e)
        {
            MLibBasicSupportWin.Instance.Warn("获取系统用户异常 {0}", e);
            return "NA";
        }
    }

    private static string ShortUser(string name) =>
        name.Replace("Administrator", "X", StringComparison.Ordinal).Replace("SYSTEM", "S", StringComparison.Ordinal);
}
