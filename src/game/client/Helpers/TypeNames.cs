namespace K7Engine;

/// <summary>Finds classes by the names that data give them.</summary>
public static class TypeNames
{
    private static readonly Dictionary<string, Type> found = new(StringComparer.Ordinal);

    /// <param name="name">With its namespace.</param>
    public static Type? Find(string name)
    {
        if (string.IsNullOrEmpty(name))
            throw new ArgumentException("Type name is invalid.");
        if (found.TryGetValue(name, out var known))
            return known;
        var type = Type.GetType(name) ?? AppDomain.CurrentDomain.GetAssemblies().Select(assembly => assembly.GetType(name)).FirstOrDefault(type => type is not null);
        if (type is not null)
            found[name] = type;
        return type;
    }
}
