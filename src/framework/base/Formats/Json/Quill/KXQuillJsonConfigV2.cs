namespace MLib;

public static class KXQuillJsonConfigV2
{
    /// <summary>Writes a space behind each comma.</summary>
    public static bool SpaceBetweenItems
    {
        get => QuillJSONV2.ItemSep == ", ";
        set => QuillJSONV2.ItemSep = value ? ", " : ",";
    }
}
