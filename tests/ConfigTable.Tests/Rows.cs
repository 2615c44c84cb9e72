/*
 * Sample rows with the attributes that loading, storing, indexing and mods act on. Rows derive
 * from BaseBean and are found by PK, while Drop is only a part of a hero and no row itself.
 * RowTypes names them for the context.
 */
using System.Xml.Serialization;

namespace ConfigTableTests.Rows;

[XmlType("hero")]
public sealed class HeroRow : BaseBean
{
    [XmlAttribute] public string id = "";
    [XmlAttribute] public int hp = 10;
    [XmlElement("tag")] public List<string> tags = [];
    [XmlElement("drop")] public List<Drop> drops = [];

    [XmlAttribute, KXNoProtoMember] public string? note;
    [XmlAttribute("title")] public string? Title { get; set; }

    /// <summary>Known once the row is bound.</summary>
    [XmlIgnore] public string? Label;

    public override string PK => id;

    /// <summary>
    /// A negative hp makes binding fail, which gives the load tests a row that refuses. A null
    /// Title adds nothing to Label.
    /// </summary>
    public override void InitBind() =>
        Label = hp < 0 ? throw new InvalidDataException("体力不能为负") : $"{Title}{id}";
}

[XmlType("armor"), NotForMods, Indexed]
public sealed class ArmorRow : BaseBean
{
    [XmlAttribute] public int id;
    [XmlAttribute] public string? name;

    public override string PK => id.ToString(System.Globalization.CultureInfo.InvariantCulture);
}

[XmlType("ArmorSet")]
public sealed class ArmorSetRow : BaseBean
{
    [XmlAttribute] public string id = "";
    [XmlElement("armor"), NotForMods] public ArmorRow[] parts = [];

    public override string PK => id;
}

public sealed class Drop
{
    [XmlAttribute] public string? key;
    [XmlAttribute] public int count;
}

public sealed class RowTypes : SimpleKnowBaseBeanTypesImpl<RowTypes>
{
    /// <summary>
    /// The order decides the numbers in stored files, so a new type belongs at the end.
    /// </summary>
    protected override List<Type> SharedTypes { get; } = [typeof(Drop), typeof(HeroRow), typeof(ArmorSetRow), typeof(ArmorRow)];
}
