namespace Engine;

/// <summary>
/// Pens that wait to be used again: one holds half a megabyte once it has drawn somebody, and in a fight figures come and go.
/// </summary>
internal sealed class FigurePens
{
    private const int Most = 16;

    /// <summary>The most points that a pen keeps: the largest pictures are rare.</summary>
    private const int MostPoints = 40_000;

    private readonly List<FigurePen> free = new(Most);

    /// <param name="points">What it will draw: of those with room for it the smallest is taken, or else the largest.</param>
    public FigurePen Take(int points)
    {
        FigurePen? best = null;
        foreach (var pen in free)
        {
            var (room, bestRoom) = (pen.Body.Capacity, best?.Body.Capacity ?? -1);
            if (bestRoom < points ? room > bestRoom : room >= points && room < bestRoom)
                best = pen;
        }
        if (best is null)
            return new();
        free.Remove(best);
        return best;
    }

    /// <summary>Gives up all that wait: others may be drawn now who need fewer.</summary>
    public void Clear() => free.Clear();

    public void Return(FigurePen pen)
    {
        if (free.Count == Most || pen.Body.Points.Length > MostPoints)
            return;
        pen.Forget();
        free.Add(pen);
    }
}
