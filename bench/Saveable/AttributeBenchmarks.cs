/*
 * Sums one number over 1000 objects, from plain classes and from heroes by way of Level and the
 * cached Rank, and writes Level to each hero. OperationsPerInvoke divides by Count, so times are
 * for one object. The arrays are built once and outlive a run, so what Write stores stays in the
 * heroes.
 */
namespace Saveable.Bench;

/// <summary>A number of each of 1000 objects.</summary>
public class AttributeBenchmarks
{
    private const int Count = 1000;

    private readonly PlainRecord[] plain = [.. Enumerable.Range(0, Count).Select(static i => new PlainRecord { Level = i })];
    private readonly Hero[] heroes = [.. Player.Create(Count).Heroes];
    private int round;

    [Benchmark(Baseline = true, OperationsPerInvoke = Count)]
    public int Field()
    {
        var sum = 0;
        foreach (var one in plain)
            sum += one.Level;
        // Returned so that the loop can't be optimized away.
        return sum;
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public int ReadCached()
    {
        var sum = 0;
        foreach (var one in heroes)
            sum += one.Rank;
        return sum;
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public int Read()
    {
        var sum = 0;
        foreach (var one in heroes)
            sum += one.Level;
        return sum;
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public void Write()
    {
        // Gives a number other than the last round's, so from the second round on each write
        // changes the value.
        round++;
        foreach (var one in heroes)
            one.Level = round;
    }
}
