/*
 * Keeps one SharedG.TS stamp; each age is computed anew when read, and a default value counts from
 * the clock's start.
 */
namespace MLib;

/// <summary>Remembers when something was made.</summary>
public readonly record struct BirthCer(long TS)
{
    public static BirthCer New() => new(SharedG.TS);

    public string AgeStr => SharedG.SinceStr(TS);
    public double AgeS => SharedG.SinceS(TS);
    public float AgeSF => SharedG.SinceSF(TS);
    public double AgeMS => SharedG.SinceMS(TS);
    public float AgeMSF => SharedG.SinceMSF(TS);
}
