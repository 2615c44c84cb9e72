namespace KXFrameWork.Common;

/// <summary>Short marks that are shown beside the version, each once. For one thread.</summary>
public static class KXSpecialVersionInfo
{
    private static readonly List<string> descs = [];

    public static int Count => descs.Count;
    public static string Info => string.Join('|', descs);

    /// <summary>At the end.</summary>
    public static bool Add(string newDesc) => Insert(descs.Count, newDesc);

    /// <summary>At the front.</summary>
    public static bool Append(string d) => Insert(0, d);

    public static bool Remove(string desc) => descs.Remove(desc);
    public static bool RemoveStart(string start) => descs.RemoveAll(one => one.StartsWith(start, StringComparison.Ordinal)) > 0;

    public static void Replace(string oldDesc, string newDesc)
    {
        if (descs.IndexOf(oldDesc) is >= 0 and var index)
            descs[index] = newDesc;
        else
            descs.Add(newDesc);
    }

    public static void Reset() => descs.Clear();

    private static bool Insert(int index, string desc)
    {
        if (descs.Contains(desc))
            return false;
        descs.Insert(index, desc);
        return true;
    }
}
