using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>A role or card in a battle, and how much stronger it is than its row says.</summary>
public sealed class RoleConfig
{
    [XmlAttribute("name")] public string? Name;

    /// <summary>May be reckoned from the round, C, and the player's level, D.</summary>
    [XmlAttribute("level")] public string? RoleLevel;

    // Factors; 1 when left out.
    [XmlAttribute("hp")] public string? HpLevel;
    [XmlAttribute("dps")] public string? DpsLevel;
    [XmlAttribute("spirit")] public string? SpiritLevel;

    public override string ToString() => $"{Name}（{RoleLevel}级）";

    public static string GetString(RoleConfig[]? configs) => string.Concat((configs ?? []).Select(config => config + Environment.NewLine));

    /// <summary>Enemies as authors list them, one to a line, all of one strength.</summary>
    internal static List<RoleConfig> Parse(string? lines, int level, double hp, double dps, double spirit)
    {
        var configs = new List<RoleConfig>();
        using var reader = new StringReader(lines ?? "");
        while (reader.ReadLine() is { } name)
        {
            configs.Add(new()
            {
                Name = name,
                RoleLevel = level.Text(),
                HpLevel = hp.Text("F4"),
                DpsLevel = dps.Text("F4"),
                SpiritLevel = spirit.Text("F4"),
            });
        }
        return configs;
    }
}
