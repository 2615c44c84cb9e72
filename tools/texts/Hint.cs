namespace Texts;

/// <summary>The existing name that somebody probably meant.</summary>
public static class Hint
{
    /// <summary>Ends a message: "; did you mean Speed?", or nothing when no name is near.</summary>
    public static string For(string written, IEnumerable<string> names)
    {
        var best = names.Distinct()
            .Select(name => (Name: name, Steps: Distance(written.ToLowerInvariant(), name.ToLowerInvariant())))
            .Where(guess => guess.Steps <= (Math.Min(written.Length, guess.Name.Length) + 1) / 3)
            .OrderBy(guess => guess.Steps).ThenBy(guess => guess.Name, StringComparer.Ordinal)
            .FirstOrDefault();
        return best.Name is null ? "" : $"; did you mean {best.Name}?";
    }

    /// <summary>How many letters have to be added, dropped, changed, or put before the one in front of them.</summary>
    private static int Distance(string from, string to)
    {
        int[] older = [], row = [.. Enumerable.Range(0, to.Length + 1)];
        for (var i = 1; i <= from.Length; i++)
        {
            var next = new int[row.Length];
            next[0] = i;
            for (var j = 1; j <= to.Length; j++)
            {
                next[j] = Math.Min(row[j - 1] + (from[i - 1] == to[j - 1] ? 0 : 1), Math.Min(row[j], next[j - 1]) + 1);
                if (i > 1 && j > 1 && from[i - 1] == to[j - 2] && from[i - 2] == to[j - 1])
                    next[j] = Math.Min(next[j], older[j - 2] + 1);
            }
            (older, row) = (row, next);
        }
        return row[^1];
    }
}
