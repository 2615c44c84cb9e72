namespace Saveable.Bench;

/// <summary>10 attributes of a player with 5000 objects change and arrive.</summary>
[MemoryDiagnoser]
public class UpdateBenchmarks
{
    private readonly Player player = Player.Create(5000);
    private readonly string[] differences = new string[2];
    private SPojoDomain<Player> client = null!;
    private int round;

    [GlobalSetup]
    public void Connect()
    {
        client = SPojoDomain<Player>.CreateSkyClient(Player.Context, "Bench");
        client.LoadRoot(player.SaveStr());
        for (round = 0; round < 2; round++)
        {
            Change();
            differences[round] = player.GenerateSubmitStr();
        }
    }

    /// <summary>Each time others than the client has.</summary>
    [Benchmark]
    public bool DiffUpdate() => client.DiffUpdate(differences[++round & 1]);

    /// <summary>Looks through all objects for what changed.</summary>
    [Benchmark]
    public string GenerateSubmit()
    {
        round++;
        Change();
        return player.GenerateSubmitStr();
    }

    private void Change()
    {
        for (var i = 0; i < 5; i++)
        {
            player.Heroes[i * 7].Level = 100 + round;
            player.Heroes[i * 7].Exp = 1000 + round;
        }
    }
}
