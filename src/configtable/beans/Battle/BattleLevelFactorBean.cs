using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>A number that grows with the level.</summary>
[XmlType("bl_factor")]
public sealed class BattleLevelFactorBean : BaseBean
{
    [XmlAttribute] public string? Key;

    /// <summary>The values of levels 1, 2, 3 …, with bars between them.</summary>
    [XmlAttribute] public string? Val;

    private float[] values = [];

    public override string PK => Key ?? "";

    public override void InitBind() => values = [.. (Val ?? "").Split('|').Select(Numbers.Float)];

    public float GetVal(int level)
    {
        if (level > 0 && level <= values.Length)
            return values[level - 1];
        DefaultLogger.One.Error("{0}不存在{1}级的参数！", Key, level);
        return 0;
    }

    /// <summary>What a curve says for a level; 0 when there is no such curve.</summary>
    internal static float Of(string curve, int level)
    {
        if (ConfigTable.Get<BattleLevelFactorBean>(curve) is { } row)
            return row.GetVal(level);
        DefaultLogger.One.ErrorOnce("成长曲线{0}不存在！", curve);
        return 0;
    }
}
