using System.Runtime.CompilerServices;

namespace KXFrameWork.Common;

/// <summary>How the program's code was compiled.</summary>
public static class AheadOfTimeHolder
{
    /// <summary>Null until the engine's side has said so.</summary>
    public static bool? Enabled { get; set; }

    /// <summary>Expressions become real code at run time instead of being interpreted.</summary>
    public static bool SupportExpressionCompile => RuntimeFeature.IsDynamicCodeCompiled;

    public static string Desc => Enabled switch
    {
        true => "AOT",
        false => "JIT",
        null => SupportExpressionCompile ? "jit" : "aot",
    };
}
