namespace MLib;

/// <summary>A seed gives the same numbers on every platform and in every version.</summary>
public class NewRandom(int Seed) : Random(Seed)
{
    public NewRandom() : this(Environment.TickCount) { }
}
