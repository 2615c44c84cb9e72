using System.Runtime.Serialization;
using System.Text.Json.Serialization;
using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>A set of equipment, with its pieces and what it does.</summary>
[XmlType("taozhuang")]
public sealed class TaozhuangBean : BaseBean
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? showname;
    [XmlElement("trigger")] public TriggerDelegate? trigger;
    [XmlAttribute] public string? source;
    [XmlAttribute] public string? desc;
    [XmlElement("equipment"), NotForMods] public EquipmentBean[]? equipments;

    public override string PK => id!;

    [XmlIgnore] public EquipmentBean[]? Equipments => equipments;

    public static TaozhuangBean? Get(string? id) => string.IsNullOrEmpty(id) ? null : ConfigTable.Get<TaozhuangBean>(id);

    public EquipmentBean? GetEquipment(string? id) =>
        string.IsNullOrEmpty(id) ? null : Array.Find(equipments ?? [], piece => piece.id == id);

    public EquipmentBean? GetEquipment(EquipmentType type) => Array.Find(equipments ?? [], piece => piece.Type == type);
}

/// <summary>A piece of a set. It lies in the set's row and is found by its own id, too.</summary>
[XmlType("equipment"), NotForMods, Indexed]
public sealed class EquipmentBean : BaseBean
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? showname;
    [XmlAttribute] public int type;
    [XmlAttribute] public string? taozhuangid;
    [XmlAttribute] public string? resourcepath;
    [XmlAttribute] public string? maintemplate;
    [XmlAttribute] public string? randomtemplate;

    public override string PK => id!;

    [XmlIgnore] public EquipmentType Type => (EquipmentType)type;
    [XmlIgnore] public TaozhuangBean? Taozhuang => TaozhuangBean.Get(taozhuangid);

    public static EquipmentBean? Get(string? equipmentId) =>
        string.IsNullOrEmpty(equipmentId) ? null : ConfigTable.Get<EquipmentBean>(equipmentId);

    public static EquipmentBean? Get(string? taozhuangId, string? equipmentId) => TaozhuangBean.Get(taozhuangId)?.GetEquipment(equipmentId);

    public string GetTypeStr() => Type switch
    {
        EquipmentType.Weapon => "武器",
        EquipmentType.Armor => "防具",
        EquipmentType.Accessory => "饰品",
        _ => "未知",
    };
}

public enum EquipmentType
{
    None = -1,
    Weapon = 0,
    Armor = 1,
    Accessory = 2,
}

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

[XmlType("triggerlevelvalue")]
public sealed class MainTriggerLevelValue
{
    [XmlElement("argvarray")] public List<ArgvArray>? argvs;
}

[XmlType("argvarray")]
public sealed class ArgvArray
{
    [XmlAttribute] public string? value;
}

/// <summary>An effect with its arguments: the trigger "hp" with "100#0.5".</summary>
public sealed class TriggerDelegate
{
    [XmlAttribute("name"), JsonInclude] public string? Name;
    [XmlAttribute("argvs"), JsonInclude] public string? ArgvsString;

    private string[]? split;

    public TriggerDelegate() { }

    [JsonConstructor]
    public TriggerDelegate(string? name, string? argvsString) => (Name, ArgvsString) = (name, argvsString);

    /// <summary>Without a text there are none.</summary>
    [XmlIgnore, JsonIgnore, IgnoreDataMember]
    public string[] Argvs => split ??=
        ArgvsString is null ? [] : [.. ArgvsString.Split('#').Select(argument => argument.StartsWith('.') ? "0" + argument : argument)];

    public string GetParamString(int index) => Argvs[index];

    /// <summary>A whole number, at least 0.</summary>
    public int GetParamInt(int index) =>
        Math.Max(0, Numbers.IsInt(Argvs[index], out var number) ? number : (int)Numbers.Double(Argvs[index]));

    /// <summary>0 when it can't be read.</summary>
    public double GetParamDouble(int index)
    {
        if (index < Argvs.Length
            && double.TryParse(Argvs[index], System.Globalization.CultureInfo.InvariantCulture, out var number))
            return number;
        KXUtils.LogError("某个trigger的参数个数配置错误:" + Name);
        return 0;
    }

    public void ResetArgvs(string? argvs) => (ArgvsString, split) = (argvs, null);

    /// <summary>Adds the arguments of the same effect, place by place. False when it isn't the same.</summary>
    public bool Merge(TriggerDelegate t)
    {
        if (t.Name != Name || t.Argvs.Length != Argvs.Length)
            return false;
        ResetArgvs(string.Join('#', Enumerable.Range(0, Argvs.Length).Select(i => (GetParamDouble(i) + t.GetParamDouble(i)).Text("G15"))));
        return true;
    }

    public override string ToString() => TriggerBean.Get(Name)?.desc is { } desc
        ? string.Format(System.Globalization.CultureInfo.InvariantCulture, desc, Argvs)
        : $"[词条: {Name}, 参数：{ArgvsString}]";
}
