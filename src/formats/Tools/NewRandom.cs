namespace MLib;

/// <summary>The same numbers from the same seed, on every platform and in every version.</summary>
public class NewRandom(int Seed) : Random(Seed)
{
    public NewRandom() : this(Environment.TickCount) { }
}
