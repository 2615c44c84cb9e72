/*
 * Fights the asked battle with request.Count seeds in a row, in parallel, and prints the left
 * side's share of victories, the spread of lengths, and how much faster than real time it all
 * went.
 */
using System.Diagnostics;

namespace BattleTool;

/// <summary>Fights a battle many times, on all processors.</summary>
internal static class Odds
{
    public static int Tell(Request request)
    {
        var (won, lengths) = (0, new float[request.Count]);
        var time = Stopwatch.StartNew();
        Parallel.For(0, request.Count, i =>
        {
            var battle = request.Begin(request.Seed + i);
            // All threads share this counter, while each length has its own slot.
            if (battle.Run() == 0)
                Interlocked.Increment(ref won);
            lengths[i] = battle.Battle.BattleTime;
        });
        Array.Sort(lengths);
        Console.WriteLine(string.Create(
            CultureInfo.InvariantCulture,
            $"{request.Count} 场：左方胜 {100.0 * won / request.Count:0.#}%，时长 {At(0.1)} / {At(0.5)} / {At(0.9)} 秒（10%、一半、90%）"));
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{lengths.Sum() / time.Elapsed.TotalSeconds:0} 倍于实时"));
        return 0;

        // Needs sorted lengths: of 1000, 0.1 picks index 99.
        string At(double share) => lengths[(int)(share * (lengths.Length - 1))].ToString("0", CultureInfo.InvariantCulture);
    }
}
