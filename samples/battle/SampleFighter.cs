namespace BattleSample;

/// <summary>Somebody in the sample battle, and what he does over and over.</summary>
internal sealed record SampleFighter(string Key, string Name, int Level, float X, float Z)
{
    public bool IsEnemy { get; init; }
    public bool IsBoss { get; init; }

    /// <summary>Shares of his full life.</summary>
    public float Life { get; init; } = 1;
    public float Shield { get; init; }

    /// <summary>The skill that he plays, or a motion; empty when he only stands there.</summary>
    public string Does { get; init; } = "";

    /// <summary>The second of each round in which he begins.</summary>
    public float At { get; init; }

    /// <summary>Signs and colours of what lasts on him.</summary>
    public (string Sign, string Color)[] Buffs { get; init; } = [];
}
