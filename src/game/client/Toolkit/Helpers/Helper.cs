namespace K7Engine;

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
