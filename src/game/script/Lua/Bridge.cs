namespace K7.GameMap;

/// <summary>A class whose static operations scripts call.</summary>
internal sealed record Bridge(Type Type)
{
    public override string ToString() => Type.Name;
}
