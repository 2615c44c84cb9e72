using K7.BattleSystem;
using Scripts.GUI;

namespace QinglanValley;

/// <summary>What it takes to play a card in a fight.</summary>
public static class CardCost
{
    private const string NoUltimate = "空奥义";

    /// <summary>As it stands on the card: of a hero, what it takes to bring him in, and his ultimate.</summary>
    /// <param name="level">The hero's.</param>
    /// <param name="total">All of it, for averages.</param>
    public static string GetNuqiCost(string key, GameCardType type, int level, out int total)
    {
        switch (type)
        {
            case GameCardType.SKILL:
                total = BattleAssetLoader.Get<CardAsset>(key)?.Cost ?? 0;
                return $"{total}";
            case GameCardType.HERO:
                var enter = ConfigTable.Get<BattleRoleBean>(key)?.SubCost is { Length: > 0 } cost ? cost : "0";
                var ultimate = BattleAssetLoader.Get<SkillAsset>(BattleAssetLoader.Get<RoleAsset>(key)?.Aoyi.FirstOrDefault() ?? NoUltimate);
                var rage = BattleViewConvertor.ConvertRuntimeVarWithCalculate(key, "", level, ultimate?.NuqiCost);
                total = int.TryParse(enter, out var first) && int.TryParse(rage, out var second) ? first + second : 0;
                return $"{enter}/{rage}";
            default:
                throw new ArgumentOutOfRangeException(nameof(type), type, "There are heroes and skills");
        }
    }
}
