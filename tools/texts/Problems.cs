namespace Texts;

/// <summary>Collects what is wrong, from several threads, so that one run shows everything.</summary>
public sealed class Problems
{
    private readonly HashSet<Problem> found = [];

    public IReadOnlyList<Problem> All
    {
        get
        {
            lock (found)
                return [.. found.Order()];
        }
    }

    /// <summary>The same fault of a template shows in every file that embeds it, and counts once.</summary>
    public void Add(Place place, string text)
    {
        lock (found)
            found.Add(new(place, text));
    }
}

/// <summary>Something that authors have to mend.</summary>
public sealed record Problem(Place Place, string Text) : IComparable<Problem>
{
    public int CompareTo(Problem? other)
    {
        if (other is null)
            return 1;
        var file = string.CompareOrdinal(Place.File, other.Place.File);
        return file != 0 ? file : (Place.Line, Place.Column).CompareTo((other.Place.Line, other.Place.Column));
    }

    /// <summary>One line: builds and editors read no more.</summary>
    public override string ToString() => $"{Place}: error CONTENT: {Text.ReplaceLineEndings("\\n")}";
}

/// <summary>Where something was written; lines and columns count from 1.</summary>
public readonly record struct Place(string File, int Line = 1, int Column = 1)
{
    /// <summary>The form in which builds and editors know a place.</summary>
    public override string ToString() => $"{File}({Line},{Column})";
}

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
