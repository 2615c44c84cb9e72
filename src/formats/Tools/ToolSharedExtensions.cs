/*
 * Shuffles lists in place and rounds doubles up to integers.
 */
namespace MLib;

public static class ToolSharedExtensions
{
    public static void Shuffle<T>(this IList<T> list)
    {
        for (var n = list.Count; n > 1; n--)
        {
            // k may equal n - 1, so an item can stay put.
            var k = Random.Shared.Next(n);
            (list[k], list[n - 1]) = (list[n - 1], list[k]);
        }
    }

    public static int ToCeilingInt(this double value) => (int)Math.Ceiling(value);
}
