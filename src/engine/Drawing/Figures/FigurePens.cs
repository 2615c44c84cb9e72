namespace Engine;

/// <summary>
/// Pens that wait to be used again: one holds half a megabyte once it has drawn somebody, and in a fight figures come and go.
/// </summary>
internal sealed class FigurePens
{
    private const int Most = 16;

    /// <summary>Those of portraits are many times as large, and rare.</summary>
    private const int MostPoints = 40_000;

    private readonly Stack<FigurePen> free = new(Most);

    public FigurePen Take() => free.TryPop(out var pen) ? pen : new();

    public void Return(FigurePen pen)
    {
        if (free.Count == Most || pen.Body.Points.Length > MostPoints)
            return;
        pen.Forget();
        free.Push(pen);
    }
}
