using Scripts.GUI;

namespace QinglanValley;

/// <summary>What a card costs in a battle.</summary>
/// <param name="Text">A hero has two: to enter, and for the ultimate skill.</param>
/// <param name="Total">Both together.</param>
public readonly record struct RageCost(string Text, int Total)
{
    private const string NoUltimate = "空奥义";

    /// <param name="level">The hero's, on which the cost of a skill may depend.</param>
    public static RageCost Of(string key, CardType type, int level) => type switch
    {
        CardType.Skill => BattleAssetLoader.Get<CardAsset>(key) is { } card ? new($"{card.Cost}", card.Cost) : new("", 0),
        CardType.Role => OfRole(key, level),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "There are heroes and skills"),
    };

    private static RageCost OfRole(string key, int level)
    {
        var entering = Number(ConfigTable.Get<BattleRoleBean>(key)?.SubCost);
        var ultimate = BattleAssetLoader.Get<SkillAsset>(BattleAssetLoader.Get<RoleAsset>(key)?.Aoyi.FirstOrDefault() ?? NoUltimate);
        var casting = Number(BattleViewConvertor.ConvertRuntimeVarWithCalculate(key, "", level, ultimate?.NuqiCost));
        return new($"{entering}/{casting}", entering + casting);
    }

    private static int Number(string? text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? (int)number : 0;
}
