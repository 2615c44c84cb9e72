using MLib.Files;

namespace MLib.Inner;

/// <summary>The few file helpers of code that runs before everything else.</summary>
public static class Exts
{
    /// <inheritdoc cref="StrReadExt.RemoveChar"/>
    public static bool RemoveChar_(this string str, string c, out string newStr) => str.RemoveChar(c, out newStr);

    /// <inheritdoc cref="PathStrExts.StandardSub"/>
    public static string Sub_(this string path, string sub) => path.StandardSub(sub);

    public static bool ExistsAsFile_(this string? path) => path.ExistsAsFile();
}
