using System.Text.Json;
using System.Text.Json.Serialization;

namespace Saveable.Bench;

/// <summary>The save of a player with 5000 objects, against the platform reading the same text into plain classes.</summary>
[MemoryDiagnoser]
public class LoadBenchmarks
{
    private static readonly JsonSerializerOptions options = new() { NumberHandling = JsonNumberHandling.AllowReadingFromString };

    private readonly Player player = Player.Create(5000);
    private string save = "";

    [GlobalSetup]
    public void Save()
    {
        save = player.SaveStr();
        Console.WriteLine($"{save.Length} characters");
    }

    [Benchmark(Baseline = true)]
    public object? Platform() => JsonSerializer.Deserialize<Dictionary<string, PlainRecord>>(save, options);

    [Benchmark]
    public object? LoadRoot() =>
        SPojoDomain<Player>.CreateSkyClient(player.Domain.TheTypeContext, "Bench").LoadRoot(save);
}
