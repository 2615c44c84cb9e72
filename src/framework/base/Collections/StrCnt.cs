namespace MLib;

/// <summary>How often a text occurs.</summary>
public struct StrCnt
{
    public string Str;
    public int Count;
}
