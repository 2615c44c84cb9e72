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

/// <summary>Makes the components that settings name.</summary>
public static class Helper
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Helper");

    /// <summary>
    /// One of the class with this name; without a name, <paramref name="customHelper"/> itself if it stands in a scene, else and for
    /// further ones a copy.
    /// </summary>
    public static T? CreateHelper<T>(string helperTypeName, T? customHelper, int index = 0) where T : Component
    {
        if (string.IsNullOrEmpty(helperTypeName))
        {
            if (customHelper is null)
            {
                logger.Warn($"You must set custom helper with '{typeof(T).FullName}' type first.");
                return null;
            }
            var helper = customHelper.Owner.InScene() && index <= 0 ? customHelper : customHelper.Instantiate();
            helper.Name = customHelper.Name;
            return helper;
        }
        if (TypeNames.Find(helperTypeName) is not { } type)
        {
            logger.Warn($"Can not find helper type '{helperTypeName}'.");
            return null;
        }
        if (typeof(T).IsAssignableFrom(type))
            return (T)new SceneObject(helperTypeName).Add(type);
        logger.Warn($"Type '{typeof(T).FullName}' is not assignable from '{type.FullName}'.");
        return null;
    }
}
