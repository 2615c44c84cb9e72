namespace Corvane.ResourceManager;

/// <summary>Where files may lie whose names came from a server.</summary>
public static class SafePath
{
    private static readonly string[] devices =
        ["CON", "PRN", "AUX", "NUL", .. Enumerable.Range(1, 9).SelectMany(i => new[] { $"COM{i}", $"LPT{i}" })];

    /// <summary>The path of a file in a folder, or below it.</summary>
    /// <exception cref="InvalidDataException">The name leads out of the folder, or isn't a name on every system.</exception>
    public static string Below(string folder, string? name)
    {
        if (name is null || !name.Split('/').All(IsName))
            throw new InvalidDataException($"文件名[{name}]不合法，拒绝使用");
        return Path.Combine(folder, name);
    }

    /// <summary>Whether it names a file, and nothing else on any system.</summary>
    public static bool IsName(string? name) =>
        name is { Length: > 0 and < 200 } and not [.., '.' or ' '] and not [' ', ..]
        && !name.AsSpan().ContainsAny("\\/:*?\"<>|") && !name.Any(char.IsControl)
        && !devices.Contains(name.Split('.')[0], StringComparer.OrdinalIgnoreCase) && !IsShort(name.Split('.')[0]);

    /// <summary>On Windows, "DEVELO~1.TXT" can be another name of "Developer.txt".</summary>
    private static bool IsShort(string name) => name is [.., >= '0' and <= '9'] && name.TrimEnd([.. "0123456789"]).EndsWith('~');
}
