using System.Xml.Serialization;

namespace RV58.Shared.Bean;

/// <summary>A step of the way on which new players are led.</summary>
[XmlType("guide")]
public sealed class GuideBean : BaseBean
{
    [XmlAttribute] public string? id;

    /// <summary>The floor of the tower on which the step is done.</summary>
    [XmlAttribute] public int triggerInfinityTowerId;
    [XmlAttribute] public string? dialog;
    [XmlAttribute] public string? bonus;
    [XmlAttribute] public string? bonusdialog;

    public override string PK => id!;

    public static GuideBean? Get(string? id) => string.IsNullOrEmpty(id) ? null : ConfigTable.Get<GuideBean>(id);
}
