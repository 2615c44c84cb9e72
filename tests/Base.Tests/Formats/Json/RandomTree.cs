/*
 * Table and Value call each other with a falling depth until only plain values are left.
 * Everything is drawn from the given Random, so a seed brings the same tree back.
 */
using System.Collections;

namespace Formats.Tests.Json;

/// <summary>Untyped data of any shape, with the texts and numbers that are hard to write.</summary>
internal static class RandomTree
{
    private static readonly string[] characters =
        ["a", "b", " ", "\"", "\\", "/", "\b", "\f", "\n", "\r", "\t", "\0", "\u001F", "\u007F", "\u0085", "é", "青", "岚", "🔥", "{", "]", ":", ","];

    public static Hashtable Table(Random random, int depth)
    {
        var table = new Hashtable();
        for (var i = random.Next(8); i >= 0; i--)
            table[Text(random)] = Value(random, depth - 1);
        return table;
    }

    /// <summary>
    /// At depth 0 only the first five kinds can be drawn, which ends the recursion. Fractions stay
    /// below 10^11 with three decimals, so 14 digits hold them.
    /// </summary>
    private static object? Value(Random random, int depth) => random.Next(depth > 0 ? 8 : 5) switch
    {
        0 => null,
        1 => random.Next(2) == 0,
        2 => Text(random),
        3 => (double)random.Next(-100, 100),
        4 => Math.Round(random.NextDouble() * Math.Pow(10, random.Next(12)), 3),
        5 => new ArrayList(Enumerable.Range(0, random.Next(6)).Select(_ => Value(random, depth - 1)).ToArray()),
        _ => Table(random, depth),
    };

    private static string Text(Random random) =>
        string.Concat(random.GetItems(characters, random.Next(12)));
}
