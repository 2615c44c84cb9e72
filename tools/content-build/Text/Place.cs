namespace ContentBuild;

/// <summary>Where something was written; lines and columns count from 1.</summary>
internal readonly record struct Place(string File, int Line = 1, int Column = 1);
