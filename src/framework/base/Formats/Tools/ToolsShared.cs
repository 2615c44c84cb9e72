namespace MLib;

/// <summary>Small tools for texts, times, grids and chance that all games share.</summary>
public abstract partial class ToolsShared : KXCommonToolsShared
{
    public static float Min(float f1, params ReadOnlySpan<float> values)
    {
        foreach (var one in values)
            f1 = Math.Min(f1, one);
        return f1;
    }

    public static int Min(int f1, params ReadOnlySpan<int> values)
    {
        foreach (var one in values)
            f1 = Math.Min(f1, one);
        return f1;
    }

    /// <summary>
    /// Steps between two cells of a grid of hexagons. The cells of a row are two columns apart; odd columns stand half a
    /// row further on.
    /// </summary>
    public static int GetDistance(int sourceX, int sourceY, int targetX, int targetY)
    {
        var halfRows = Math.Abs(2 * (targetY - sourceY) + Odd(targetX) - Odd(sourceX));
        // A step to the next half row is a step to the next column as well.
        var columnsLeft = Math.Max(Math.Abs(targetX - sourceX) - halfRows, 0);
        return halfRows + columnsLeft / 2;

        static int Odd(int x) => x % 2 == 1 ? 1 : 0;
    }
}
