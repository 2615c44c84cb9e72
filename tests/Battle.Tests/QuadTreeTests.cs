/*
 * Compares QuadTree with a plain list that goes through the same random additions and removals.
 * After each step both must find the same objects in a random area and agree on their number.
 */
using Engine;

namespace Battle.Tests;

public sealed class QuadTreeTests
{
    /// <summary>Fields without an end, crowds on one spot and long walls included.</summary>
    [Theory]
    [InlineData(1, 40, 3)]
    [InlineData(2, 0, 0)]
    [InlineData(3, 2, 200)]
    public void It_finds_what_a_search_through_all_finds(int seed, float field, float size)
    {
        // A fixed seed lets a failure be repeated.
        var random = new Random(seed);
        // The bounds are vast beside the objects, which all lie close together near zero.
        var tree = new QuadTree(new(float.MinValue / 2, float.MinValue / 2, float.MaxValue, float.MaxValue));
        var all = new List<QTreeObject>();
        float Any(float most) => random.NextSingle() * most;
        for (var i = 0; i < 600; i++)
        {
            if (all.Count > 0 && random.Next(4) == 0)
            {
                var gone = all[random.Next(all.Count)];
                all.Remove(gone);
                Assert.True(tree.Remove(gone));
                // A second removal must report that nothing was there.
                Assert.False(tree.Remove(gone));
            }
            else
            {
                all.Add(new(Any(field), Any(field), Any(size), Any(size)));
                Assert.True(tree.Add(all[^1]));
            }
            var where = new Rect(Any(field), Any(field), Any(field) / 4, Any(field) / 4);
            var found = new List<QTreeObject>();
            tree.Find(where, found);
            // Sets are compared, so the order of the finds and repeats among them don't matter.
            Assert.Equal(all.Where(one => one.Rect.Touches(where)).ToHashSet(), found.ToHashSet());
            Assert.Equal(all.Count, tree.Count);
        }
    }
}
