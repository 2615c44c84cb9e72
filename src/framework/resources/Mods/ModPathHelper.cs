using System.Text.RegularExpressions;

namespace Corvane.ResourceManager;

/// <summary>How mods are called, where they lie, and what their asset keys mean.</summary>
public static partial class ModPathHelper
{
    /// <summary>Stands for the game's own content where others name a mod.</summary>
    public const string InnerModName = "";

    public static bool ForceModNameLowerCaseOnly { get; set; } = KXRuntimeOptions.Has("ModName_LowerCaseOnly");

    /// <summary>Owner, name and version, as in "qinglan#lantern_feast#1.2". Nothing in it can lead out of a folder.</summary>
    public static bool IsValidModName(string name)
    {
        ArgumentNullException.ThrowIfNull(name);
        return IsValidModName(name.AsSpan());
    }

    private static bool IsValidModName(ReadOnlySpan<char> name) =>
        (ForceModNameLowerCaseOnly || PlatformAware.TargetPlatform == PlatformKind.IosPlayer ? LowerCaseName() : AnyName()).IsMatch(name);

    [GeneratedRegex(@"^[A-Za-z0-9\-\.][@A-Za-z0-9_\-\.]+#[A-Za-z0-9_\-\.]+#[0-9][0-9\.]*\z", RegexOptions.CultureInvariant)]
    private static partial Regex AnyName();

    [GeneratedRegex(@"^[a-z0-9\-\.][@a-z0-9_\-\.]+#[a-z0-9_\-\.]+#[0-9][0-9\.]*\z", RegexOptions.CultureInvariant)]
    private static partial Regex LowerCaseName();
}
