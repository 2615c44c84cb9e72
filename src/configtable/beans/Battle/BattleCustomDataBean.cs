using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>Numbers that several scripts share.</summary>
[XmlType("b_data")]
public sealed class BattleCustomDataBean : BaseBean
{
    [XmlAttribute] public string? PreKey;
    [XmlArray("DefineVars"), XmlArrayItem("b_define_var")] public List<BattleCustomDefineVar>? DefineVars;

    public override string PK => PreKey ?? "";

    public BattleCustomDefineVar? GetDefineVar(string varKey) => DefineVars?.Find(variable => variable.Key == varKey);

    /// <summary>A whole number stands for itself, anything else names a curve.</summary>
    public float GetVal(string? attrKey, int level) =>
        Numbers.IsInt(attrKey, out var number) ? number : BattleLevelFactorBean.Of(attrKey ?? "", level);
}
