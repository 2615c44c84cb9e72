using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// Switches for developers and testers: a file named after the option, in one of two folders below the project root,
/// turns it on. A few options are texts. Nothing is cached here; users read their option once and keep the answer.
/// </summary>
public static class KXRuntimeOptions
{
    private sealed record Folders(string First, string Second);

    private static Folders? folders;
    private static int warned;

    public static string? Folder => Known()?.First;
    public static string? Folder2 => Known()?.Second;

    /// <summary>Throws while no project root is known.</summary>
    public static bool Has(string tag) => FilePath(tag).ExistsAsFile() || FilePath2(tag).ExistsAsFile();

    /// <summary>For code that may run before the project root is known, which is everything below the boot.</summary>
    public static bool Has(string tag, bool defaultWhenUnknown) => Known() is null ? defaultWhenUnknown : Has(tag);

    public static bool Has(string tag, params object?[] args) => Find(args.Length == 0 ? tag : tag.f0(args)) is not null;

    public static bool NotHas(string tag) => !Has(tag);

    /// <summary>Turns the option on and tells whether it was on before.</summary>
    public static bool Set(string tag)
    {
        var before = Has(tag);
        FilePath(tag).WriteAllBytes([]);
        return before;
    }

    public static bool Set(string tag, bool value) => value ? Set(tag) : UnSet(tag);

    /// <summary>Turns the option off in both folders and tells whether it was on before.</summary>
    public static bool UnSet(string tag)
    {
        var before = Has(tag);
        FilePath(tag).Delete();
        FilePath2(tag).Delete();
        return before;
    }

    public static string FilePath(string tag) => Join(Ensure().First, tag);
    public static string FilePath2(string tag) => Join(Ensure().Second, tag);

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(defaultValue))]
    public static string? ReadOrDefault(string tag, string? defaultValue) => Find(tag)?.ReadAllText() ?? defaultValue;

    public static string? TrySetFolder() => Known()?.First;
    public static void EnsureFolder() => Ensure();

    private static string? Find(string tag)
    {
        var (first, second) = Ensure();
        return first.Sub(tag) is var a && a.ExistsAsFile() ? a : second.Sub(tag) is var b && b.ExistsAsFile() ? b : null;
    }

    private static string Join(string folder, string tag) => tag is ['/' or '\\', ..] ? folder + tag : $"{folder}/{tag}";

    private static Folders Ensure() => Known() ?? throw new Exception("MW程序编写错误，当前ProjectRoot没有被发现");

    private static Folders? Known()
    {
        if (folders is { } known)
            return known;
        if (MLibMin.MLibSupport.ProjectRoot is { } root)
            return folders = new(root.Sub("_KXRuntimeOptions"), root.Sub("_KXRuntimeOptions2"));
        if (Interlocked.Exchange(ref warned, 1) == 0)
            MLibMin.MLibBasicSupport.Warn("KXRuntimeOptions初始化时ProjectRoot没有设置");
        return null;
    }
}
