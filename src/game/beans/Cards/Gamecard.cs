using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>A card that players collect. It stands for the hero or skill of the same key.</summary>
[XmlType("gamecard")]
public sealed class Gamecard : BaseBean
{
    [XmlAttribute] public string? key;
    [XmlAttribute] public string? showname;
    [XmlAttribute] public string? desc;
    [XmlAttribute, NotForMods] public int type;

    /// <summary>N, R, SR or SSR.</summary>
    [XmlAttribute, NotForMods] public string? quality;
    [XmlAttribute] public string? painting;
    [XmlAttribute] public string? vfx;
    [XmlAttribute] public string? tags;

    public override string PK => key!;

    [XmlIgnore] public GameCardType Type => (GameCardType)type;
    [XmlIgnore] public string? RareStr => quality;

    public static Gamecard? GetCard(string? key) => string.IsNullOrEmpty(key) ? null : ConfigTable.Get<Gamecard>(key);

    public static IEnumerable<Gamecard> GetAllCards() => ConfigTable.GetAll<Gamecard>();
}
