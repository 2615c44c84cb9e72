namespace MLib;

public static class ToolSharedExtensions
{
    public static void Shuffle<T>(this IList<T> list) => list.Shuffle(Random.Shared);
    public static int ToCeilingInt(this double value) => (int)Math.Ceiling(value);
}
