/*
 * Tells by reflection what type a member holds and whether C# source could read or assign it; the
 * checks keep no state and work on fields and properties.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace KXProtoBuf;

/// <summary>What generated code can do with a field or property.</summary>
internal static class AccessorMember
{
    public static Type TypeOf(MemberInfo member) => member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;

    /// <summary>
    /// An init setter is public in metadata, but C# lets it be called only in an initializer, so a
    /// plain assignment would not compile.
    /// </summary>
    public static bool IsSettable(MemberInfo member) => member switch
    {
        FieldInfo field => field is { IsPublic: true, IsInitOnly: false },
        PropertyInfo property => property.SetMethod is { IsPublic: true } setter && !IsInit(setter),
        _ => false,
    };

    public static bool IsGettable(MemberInfo member) => member is FieldInfo || member is PropertyInfo { GetMethod.IsPublic: true };

    /// <summary>
    /// An init setter differs from an ordinary one only by a required modifier on its return
    /// parameter.
    /// </summary>
    private static bool IsInit(MethodInfo setter) =>
        setter.ReturnParameter.GetRequiredCustomModifiers().Contains(typeof(IsExternalInit));
}
