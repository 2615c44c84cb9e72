namespace KXFrameWork.SPojo;

/// <summary>The class that stands for a whole family; any other class stands for itself.</summary>
public static class FamilyTypeUtils
{
    public static Type ToFamilyTypeCached(Type type, SPojoTypeContext context) => context.LoadType(context.FamilyNameOf(type));

    public static Type ToFamilyTypeCached(string typeName, SPojoTypeContext context) => ToFamilyTypeCached(context.LoadType(typeName), context);

    public static string ToFamilyTypeStringCached(Type type, SPojoTypeContext context) => context.FamilyNameOf(type);
}
