using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>How likely the first attempt at a critical hit is, for a chance in percent.</summary>
[XmlType("critical_c")]
public sealed class CriticalCDataBean : BaseBean
{
    [XmlAttribute] public string? Key;
    [XmlAttribute] public string? Value;

    public override string PK => Key ?? "";
}
