using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>An effect that equipment, orbs and finds may have, and how strong it is at each level.</summary>
[XmlType("trigger")]
public sealed class TriggerBean : BaseBean
{
    [XmlAttribute] public string? key;

    /// <summary>With {0}, {1} … for the arguments.</summary>
    [XmlAttribute] public string? desc;

    // What it begins with: as a piece's main effect, and as a further one of the grades 1 to 4.
    [XmlArray("mainBaseValues"), XmlArrayItem("argvarray"), NotForMods] public List<ArgvArray>? mainBaseValues;
    [XmlArray("subBaseValuesLevel1"), XmlArrayItem("argvarray"), NotForMods] public List<ArgvArray>? subBaseValuesLevel1;
    [XmlArray("subBaseValuesLevel2"), XmlArrayItem("argvarray"), NotForMods] public List<ArgvArray>? subBaseValuesLevel2;
    [XmlArray("subBaseValuesLevel3"), XmlArrayItem("argvarray"), NotForMods] public List<ArgvArray>? subBaseValuesLevel3;
    [XmlArray("subBaseValuesLevel4"), XmlArrayItem("argvarray"), NotForMods] public List<ArgvArray>? subBaseValuesLevel4;

    /// <summary>The first is for level 1.</summary>
    [XmlElement("triggerlevelvalue")] public List<MainTriggerLevelValue>? triggerLevelValues;

    public override string PK => key!;

    public static TriggerBean? Get(string? key) => string.IsNullOrEmpty(key) ? null : ConfigTable.Get<TriggerBean>(key);

    public List<ArgvArray>? GetSubBaseValues(int level) => level switch
    {
        1 => subBaseValuesLevel1,
        2 => subBaseValuesLevel2,
        3 => subBaseValuesLevel3,
        4 => subBaseValuesLevel4,
        _ => null,
    };

    public string GetSubBaseValuesJoinList(int level) => string.Join('#', (GetSubBaseValues(level) ?? []).Select(value => value.value));
}
