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
