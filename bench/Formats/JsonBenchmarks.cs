/*
 * Builds a save of 6000 heroes once, then reads and writes it with QuillJSONV2Facade and with
 * System.Text.Json. Reading and writing are separate categories, each with the platform as its
 * baseline. Both readers get the text that the facade wrote in Build, and both results go through
 * an overload of Touch, so that values left unconverted by a parser are converted within the
 * measured time.
 */
using System.Collections;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using BenchmarkDotNet.Configs;

namespace Formats.Bench;

/// <summary>A save of 1 MB, read with every value looked at, and written.</summary>
[MemoryDiagnoser]
[GroupBenchmarksBy(BenchmarkLogicalGroupRule.ByCategory)]
[CategoriesColumn]
public class JsonBenchmarks
{
    /// <summary>
    /// The default encoder would write each Chinese character as a six-character escape, which
    /// makes a longer text and different work.
    /// </summary>
    private static readonly JsonSerializerOptions relaxed = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly Hashtable save = [];
    private string json = "";

    [GlobalSetup]
    public void Build()
    {
        var random = new Random(1);
        // Most members are strings, even Level and Exp, while Power and Rate are numbers. Titles
        // holds quotes inside its string, so writers have to escape and readers to unescape.
        for (var i = 0; i < 6000; i++)
            save[$"Hero:{i}"] = new Hashtable
            {
                ["Key"] = $"hero_{random.Next(500)}",
                ["Name"] = "青岚谷弟子",
                ["Level"] = $"{random.Next(60)}",
                ["Exp"] = $"{random.Next()}",
                ["Locked"] = "false",
                ["Cards"] = $"[{random.Next(900)},{random.Next(900)},{random.Next(900)},{random.Next(900)}]",
                ["Titles"] = """["少侠","剑客"]""",
                ["Power"] = random.Next(100_000),
                ["Rate"] = random.Next(1000) / 1000.0,
            };
        json = QuillJSONV2Facade.ToJsonByV2(save);
        Console.WriteLine($"{json.Length} characters");
    }

    [Benchmark(Baseline = true), BenchmarkCategory("Read")]
    public long PlatformRead() => Touch(JsonNode.Parse(json));

    [Benchmark, BenchmarkCategory("Read")]
    public long Read() => Touch(QuillJSONV2Facade.HashtableFromJsonByV2(json));

    [Benchmark(Baseline = true), BenchmarkCategory("Write")]
    public string PlatformWrite() => JsonSerializer.Serialize(save, relaxed);

    [Benchmark, BenchmarkCategory("Write")]
    public string Write() => QuillJSONV2Facade.ToJsonByV2(save);

    /// <summary>
    /// Adds up the lengths of names and strings and the whole parts of numbers, at any depth:
    /// {"Name":"abc","Power":7} gives 4 + 3 + 5 + 7 = 19. What fits no case, such as null or a
    /// boolean, adds 0.
    /// </summary>
    private static long Touch(object? value)
    {
        var sum = 0L;
        switch (value)
        {
            case string text:
                return text.Length;
            // The cast drops the fraction, so a Rate, which is below 1, is read but adds 0.
            case double number:
                return (long)number;
            case Hashtable members:
                foreach (DictionaryEntry member in members)
                    sum += ((string)member.Key).Length + Touch(member.Value);
                break;
            case IList items:
                foreach (var item in items)
                    sum += Touch(item);
                break;
        }
        return sum;
    }

    /// <summary>
    /// The same sum for the platform's tree. Overloads are chosen by static type, so a JsonNode
    /// comes here and not to the one for object.
    /// </summary>
    private static long Touch(JsonNode? value)
    {
        var sum = 0L;
        switch (value)
        {
            // One JsonValue class stands for strings, numbers and booleans, so the kind is asked
            // first: GetValue throws when the type does not fit.
            case JsonValue one when one.GetValueKind() == JsonValueKind.String:
                return one.GetValue<string>().Length;
            case JsonValue one when one.GetValueKind() == JsonValueKind.Number:
                return (long)one.GetValue<double>();
            case JsonObject members:
                foreach (var (name, member) in members)
                    sum += name.Length + Touch(member);
                break;
            case JsonArray items:
                foreach (var item in items)
                    sum += Touch(item);
                break;
        }
        return sum;
    }
}
