using System.Text.Json;
using System.Text.Json.Serialization;

namespace Saveable.Bench;

/// <summary>The save of a player with 5000 objects, against the platform reading the same text into plain classes.</summary>
[MemoryDiagnoser]
public class LoadBenchmarks
{
    private static readonly JsonSerializerOptions options = new() { NumberHandling = JsonNumberHandling.AllowReadingFromString };

    private readonly string save = Player.Create(5000).SaveStr();

    [Benchmark(Baseline = true)]
    public object? Platform() => JsonSerializer.Deserialize<Dictionary<string, PlainRecord>>(save, options);

    [Benchmark]
    public object? LoadRoot() =>
        SPojoDomain<Player>.CreateSkyClient(Player.Context, "Bench").LoadRoot(save);
}
