using System.Reflection;

namespace MLib;

public static class MainAsmHolder
{
    /// <summary>The main module of a console program whose entry is elsewhere, such as a test runner.</summary>
    public static Assembly? MainAsmUserDefined { get; set; }
}
