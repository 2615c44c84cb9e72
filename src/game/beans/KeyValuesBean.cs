using System.Globalization;
using System.Xml.Serialization;

namespace K7.Shared;

/// <summary>A setting of the game.</summary>
[XmlType("keyValues"), NotForMods]
public sealed class KeyValuesBean : BaseBean
{
    [XmlAttribute] public string? key;
    [XmlAttribute] public string? type;
    [XmlAttribute] public string? value;
    [XmlAttribute] public string? showname;
    [XmlAttribute] public string? desc;

    public override string PK => key!;

    /// <summary>A row that can't be read as its type says is refused with all others, not when somebody asks for it.</summary>
    public override void InitBind()
    {
        switch (type)
        {
            case "int":
                RV58.Bean.Numbers.Int(value);
                break;
            case "float":
                RV58.Bean.Numbers.Float(value);
                break;
            case null or "text" or "list" or "bonus":
                break;
            default:
                throw new FormatException($"No setting has the type {type}");
        }
    }

    public static KeyValuesBean? Get(string? key) => string.IsNullOrEmpty(key) ? null : ConfigTable.Get<KeyValuesBean>(key);

    // A number without a type is one, too.

    /// <summary>0 when there is no such setting, or it isn't a number.</summary>
    public static float GetFloat(string key) =>
        Get(key) is { type: "int" or "float" or null } row && float.TryParse(row.value, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>0 when there is no such setting, or it isn't a whole number.</summary>
    public static int GetInt(string key) => Get(key) is { type: "int" or null } row && RV58.Bean.Numbers.IsInt(row.value, out var number) ? number : 0;

    public static string GetString(string key) => Get(key)?.value ?? "";
    public static string[] GetList(string key) => GetString(key).Split('#');
}

/// <summary>The ends of what players can reach.</summary>
public static class ConstValues
{
    public const int EquipMaxLevel = 16;
    public const int EquipMaxSubTriggerCount = 4;
    public const int SynchroOrbMaxLevel = 16;
    public const int DefaultSynchroOrbCardAmplifyCount = 2;
    public const int EquipmentMaxStar = 5;
    public const int SynchroOrbMaxStar = 5;
    public const int CardMaxLevel = 15;
    public const int RankSynchroOrbMaxCount = 5;
    public const int RoguelikeDailyMoneyMax = 2000;
}
