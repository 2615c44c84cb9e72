using RV58.Server.Shared;

namespace QinglanValley;

/// <summary>A reward as players see it.</summary>
public sealed record BonusShowInfo
{
    public BonusType Type { get; init; }

    /// <summary>The key of the reward's row.</summary>
    public string Key { get; init; } = "";

    /// <summary>The id of a piece or an orb that the player has.</summary>
    public string UUID { get; init; } = "";

    public string Name { get; init; } = "";
    public int Count { get; init; }

    /// <summary>The key of its picture.</summary>
    public string IconPath { get; init; } = "";

    public string Desc { get; init; } = "";
    public int Level { get; init; }

    /// <summary>Chooses its frame.</summary>
    public int Rare { get; init; }

    /// <summary>Higher ones stand first.</summary>
    public int Priority { get; init; }

    public Action? OnClick { get; init; }

    /// <summary>One of each kind, with the counts added up.</summary>
    public static IEnumerable<BonusShowInfo> Merge(IEnumerable<BonusShowInfo> rewards) =>
        rewards.GroupBy(info => (info.Type, info.Key, info.UUID, info.Name)).Select(same => same.Last() with { Count = same.Sum(info => info.Count) });
}
