namespace Corvane.ResourceManager;

public sealed partial class ModAgent
{
    /// <summary>What a listing of a mod's files found.</summary>
    public sealed record MD5InfoSimple
    {
        /// <summary>Before anything was left out.</summary>
        public required int ScanFiles { get; init; }

        public required int FileCount { get; init; }
        public required long FileSize { get; init; }

        /// <summary>The sum of the names and sizes.</summary>
        public required string QuickMD5 { get; init; }

        /// <summary>The sum of the contents alone, whatever the files are called. Null when nobody asked for it.</summary>
        public string? MD5 { get; init; }

        /// <summary>A line for each file: its path in lower case, a tab, its size.</summary>
        public required IReadOnlyList<string> QuickFileList { get; init; }

        /// <summary>The files that weren't expected; null when there are none.</summary>
        public string[]? ExtraFileList { get; init; }
    }
}
