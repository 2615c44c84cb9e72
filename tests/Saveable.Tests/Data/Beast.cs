namespace KXFrameWork.SPojo.Tests;

/// <summary>A family whose base nobody is an object of.</summary>
public abstract class Beast(SPojoDomain domain) : SaveablePojo(domain), ISaveAsFamily
{
    private SList<int>? bites;

    public SList<int>? Bites { get => GetNumListEx(nameof(Bites), ref bites); set => SetNumListEx(nameof(Bites), value, ref bites); }
}
