namespace K7Engine;

/// <summary>Gives names short ids. They hold for one run of the program: never store or send them.</summary>
public static class StringId
{
    private static readonly Lock sync = new();
    private static readonly Dictionary<string, int> ids = new(StringComparer.Ordinal);
    private static readonly List<string> names = [""];

    /// <summary>1 for the first name that anybody asks for, 2 for the next.</summary>
    public static int StringToHash(string name)
    {
        lock (sync)
        {
            if (!ids.TryGetValue(name, out var id))
            {
                ids[name] = id = names.Count;
                names.Add(name);
            }
            return id;
        }
    }

    /// <summary>The name that has this id; empty if none has.</summary>
    public static string HashToString(int id)
    {
        lock (sync)
            return (uint)id < (uint)names.Count ? names[id] : "";
    }
}
