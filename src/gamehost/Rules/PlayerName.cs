namespace GameHost.Rules;

/// <summary>A name that others can read aloud.</summary>
internal static class PlayerName
{
    public static bool IsGood(string name) =>
        name.Length is > 0 and <= 12 && name.All(char.IsLetterOrDigit) && !RV58.SensitiveWord.Match(name);
}
