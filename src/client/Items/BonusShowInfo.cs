namespace QinglanValley;

/// <summary>A reward as players see it.</summary>
public sealed record BonusShowInfo
{
    public string Name { get; init; } = "";
    public int Count { get; init; }

    /// <summary>The key of its picture.</summary>
    public string IconPath { get; init; } = "";

    /// <summary>Chooses its frame.</summary>
    public int Rare { get; init; }

    /// <summary>Higher ones stand first.</summary>
    public int Priority { get; init; }

    public Action? OnClick { get; init; }
}
