using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>What a card is worth to a team without a player.</summary>
[XmlType("bc_ai_score")]
public sealed class BattleCardAIScoreBean : BaseBean
{
    [XmlAttribute] public string? Key;
    [XmlAttribute] public string? CalcTemplate;
    [XmlAttribute] public float DamageWeight;
    [XmlAttribute] public float BuffWeight;

    public override string PK => Key ?? "";
}
