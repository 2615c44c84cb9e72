namespace MLib;

public static class KXQuillJsonConfigV2
{
    /// <summary>Writes a space behind each comma.</summary>
    public static bool SpaceBetweenItems { get; set; }
}
