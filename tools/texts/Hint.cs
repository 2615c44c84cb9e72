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

    /// <summary>How many letters have to be added, dropped or changed.</summary>
    private static int Distance(string from, string to)
    {
        var row = Enumerable.Range(0, to.Length + 1).ToArray();
        for (var i = 1; i <= from.Length; i++)
        {
            var corner = row[0];
            row[0] = i;
            for (var j = 1; j <= to.Length; j++)
            {
                var changed = corner + (from[i - 1] == to[j - 1] ? 0 : 1);
                corner = row[j];
                row[j] = Math.Min(changed, Math.Min(row[j], row[j - 1]) + 1);
            }
        }
        return row[^1];
    }
}
