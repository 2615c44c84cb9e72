using System.Globalization;

namespace K7.BattleSystem;

/// <summary>A skill card, which belongs to no role.</summary>
public sealed class CardAsset : BattleAssetBase
{
    private string[]? features;

    public int IsDisable;
    public string Name = "";
    public string Type = "";
    public int Cost;

    // Seconds.
    public float CD;
    public float Delay;

    public string CoverSize = "";

    /// <summary>A number, or the end of a curve's name.</summary>
    public string SoulStrength = "";

    /// <summary>Words with commas between them, which say how it is aimed and what it does to other cards.</summary>
    public string Feature = "";
    public string Desc = "";
    public string Tag = "";

    // Scripts.
    public string PreCastCmds = "";
    public string CastCmds = "";
    public string HitEnemyCmds = "";
    public string HitFriendCmds = "";

    public IReadOnlyList<string> FeatureList => features ??= Feature.Split(',');

    public int GetSoulStrength(int level) =>
        SoulStrength == "" ? 0
        : int.TryParse(SoulStrength, NumberStyles.Integer, CultureInfo.InvariantCulture, out var soul) ? soul
        : GetVal("灵魂强度" + SoulStrength, level);

    /// <summary>What a curve gives at a level.</summary>
    public int GetVal(string? attrKey, int level) =>
        (int)(ConfigTable.Get<BattleLevelFactorBean>(attrKey ?? "")?.GetVal(level) ?? 0);

    public override string ToString() => Desc;
}
