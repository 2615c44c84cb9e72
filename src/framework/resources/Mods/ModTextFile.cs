namespace Corvane.ResourceManager;

/// <summary>The texts in which authors describe a mod: one thing a line, and comments.</summary>
internal static class ModTextFile
{
    /// <summary>What stands in the lines, without comments and blank ones.</summary>
    public static IEnumerable<string> Lines(IEnumerable<string> lines, string comment = "//") =>
        lines.Select(line => (line.IndexOf(comment, StringComparison.Ordinal) is >= 0 and var end ? line[..end] : line).Trim())
            .Where(static line => line.Length > 0);
}
