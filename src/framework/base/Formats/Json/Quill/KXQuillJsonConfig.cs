namespace MLib;

public static class KXQuillJsonConfig
{
    /// <summary>Writes JSON in ASCII alone.</summary>
    public static bool EscapeAllUnicode { get; set; }
}
