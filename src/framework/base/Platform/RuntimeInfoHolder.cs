using System.Runtime.InteropServices;

namespace KXFrameWork.Common;

public static class RuntimeInfoHolder
{
    public static string? OSDesc { get; set; }
    public static string? FrameWorkDesc { get; set; }
    public static string SafeOSDesc => OSDesc ?? RuntimeInformation.OSDescription;
    public static string SafeFrameWorkDesc => FrameWorkDesc ?? RuntimeInformation.FrameworkDescription;
}
