using System.Text.RegularExpressions;

namespace MLib.Files;

/// <summary>
/// What a mirror leaves out. The patterns look anywhere in a path as "sub/a.txt", seen from the source's root or, where
/// they protect from deletion, from the destination's.
/// </summary>
public sealed class InputParamsEx
{
    /// <summary>Skips hidden files and folders of the source.</summary>
    public bool ExcludeHidden { get; set; }

    /// <summary>Deletes what the source doesn't have, or what is left out of it.</summary>
    public bool DeleteFromDest { get; set; }

    // Of each kind of pattern only one may be given: what to leave out, or what alone to take.
    public Regex[]? ExcludeFiles { get; set; }
    public Regex[]? ExcludeDirs { get; set; }
    public Regex[]? IncludeFiles { get; set; }
    public Regex[]? IncludeDirs { get; set; }

    public Regex[]? DeleteExcludeFiles { get; set; }
    public Regex[]? DeleteExcludeDirs { get; set; }

    public bool AreSourceFilesFiltered =>
        ExcludeHidden || (ExcludeFiles ?? ExcludeDirs ?? IncludeFiles ?? IncludeDirs) is not null;
}
