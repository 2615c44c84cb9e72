/*
 * Builds a save of 10,000 heroes as a FlexBuffer, writes the same save as JSON, and compares 100
 * lookups in the buffer with parsing the whole text. Both arrays are empty until Build has run.
 */
using System.Text;
using System.Text.Json;
using MLib.FlexBuffers;

namespace Formats.Bench;

/// <summary>Open a save of 1 MB and look up 100 of its keys, against parsing it as JSON.</summary>
[MemoryDiagnoser]
public class FlexBufferBenchmarks
{
    private const int Heroes = 10_000;

    private byte[] json = [];
    private byte[] buffer = [];
    /// <summary>
    /// The last key is 99 * 97 = 9603, below the 10,000 heroes, so each key is found. Encoding them
    /// here keeps that cost out of the lookups.
    /// </summary>
    private readonly byte[][] keys = [.. Enumerable.Range(0, 100).Select(i => Encoding.UTF8.GetBytes($"Hero:{i * 97}"))];

    [GlobalSetup]
    public void Build()
    {
        var random = new Random(1);
        buffer = FlexBufferBuilder.Map(save =>
        {
            for (var i = 0; i < Heroes; i++)
                save.Map($"Hero:{i}", hero =>
                {
                    hero.Add("Name", $"英雄{random.Next(5000)}");
                    hero.Add("Level", random.Next(60));
                    hero.Add("Exp", random.Next());
                    hero.Add("Equipment", $"{random.Next()},{random.Next()},{random.Next()}");
                });
        });
        // The JSON is derived from the finished buffer, so both hold the same random values.
        json = Encoding.UTF8.GetBytes(FlxValue.FromBytes(buffer).ToJson());
        Console.WriteLine($"{json.Length} bytes as JSON, {buffer.Length} as a FlexBuffer");
    }

    [Benchmark(Baseline = true)]
    public void Platform() => JsonDocument.Parse(json).Dispose();

    [Benchmark]
    public long LookUp()
    {
        var save = FlxValue.FromBytes(buffer).AsMap;
        var sum = 0L;
        foreach (var key in keys)
        {
            // Each round makes two searches by key: the hero in the save, then Level in the hero.
            var hero = save.ValueByIndex(save.KeyIndex(key)).AsMap;
            sum += hero.ValueByIndex(hero.KeyIndex("Level"u8)).AsLong;
        }
        return sum;
    }
}
