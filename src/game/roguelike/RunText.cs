namespace RV58.Roguelike;

/// <summary>Numbers and pairs in the texts of the journeys' rows.</summary>
internal static class RunText
{
    public static int Int(string text) => int.Parse(text, CultureInfo.InvariantCulture);
    public static float Float(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    public static bool IsNumber(string text, out float number) => float.TryParse(text, CultureInfo.InvariantCulture, out number);

    /// <summary>The level at which new cards join: "pei_jiujin.8" is 8.</summary>
    public static int PresetLevel(this RecordBean record) => Int(record.presetcard!.Split('.')[1]);

    /// <summary>The card that a journey begins with: "pei_jiujin.8" is pei_jiujin.</summary>
    public static string PresetKey(this RecordBean record) => record.presetcard!.Split('.')[0];

    /// <summary>"shi_pan,maxhp#1500" is for shi_pan: maxhp#1500.</summary>
    public static (string Role, string Gift) ForRole(string? text)
    {
        var role = (text ?? "").Split(',')[0];
        return (role, (text ?? "").Replace(role + ",", "", StringComparison.Ordinal));
    }

    /// <summary>"maxhp#1500" is maxhp, 1500.</summary>
    public static (string Name, string Value) Parameter(string text) => text.Split('#') is [var name, var value, ..] ? (name, value) : (text, "");
}
