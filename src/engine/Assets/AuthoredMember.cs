using System.Collections;
using System.Reflection;

namespace Engine;

/// <summary>A field or property that authors can set.</summary>
internal sealed class AuthoredMember
{
    private bool? isShared;

    private AuthoredMember(MemberInfo member)
    {
        Member = member;
        Type = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
        IsMain = member.GetCustomAttribute<AuthoredAttribute>() is { Main: true };
    }

    public MemberInfo Member { get; }
    public Type Type { get; }
    public string Name => Member.Name;

    /// <summary>Set by a bare value that stands where a record could.</summary>
    public bool IsMain { get; }

    /// <summary>Authors name methods that it calls.</summary>
    public bool IsEvent => typeof(Delegate).IsAssignableFrom(Type);

    /// <inheritdoc cref="Copying.IsShared"/>
    public bool IsShared => isShared ??= Copying.IsShared(Type);

    /// <summary>What a property throws comes through as it is.</summary>
    public object? Get(object target) => Member is FieldInfo field
        ? field.GetValue(target)
        : ((PropertyInfo)Member).GetValue(target, BindingFlags.DoNotWrapExceptions, null, null, null);

    /// <summary>The value must have the member's type. A struct has to be boxed, and is changed in its box.</summary>
    /// <inheritdoc cref="Get"/>
    public void Set(object target, object? value)
    {
        if (Member is FieldInfo field)
            field.SetValue(target, value);
        else
            ((PropertyInfo)Member).SetValue(target, value, BindingFlags.DoNotWrapExceptions, null, null, null);
    }

    /// <summary>What an array or list holds; null for other types.</summary>
    public static Type? ElementOf(Type type) =>
        type is { IsArray: true } && type.GetArrayRank() == 1 ? type.GetElementType()
        : type is { IsGenericType: true } && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
        : null;

    /// <summary>A group of members kept by value, as opposed to numbers, texts, lists and references.</summary>
    public static bool IsRecord(Type type) =>
        !type.IsPrimitive && !type.IsEnum && !type.IsPointer && !type.IsByRefLike
        && !typeof(EngineObject).IsAssignableFrom(type) && !typeof(Transform).IsAssignableFrom(type)
        && !typeof(Delegate).IsAssignableFrom(type) && !typeof(IEnumerable).IsAssignableFrom(type)
        && type.Namespace?.Split('.')[0] is not ("System" or "Microsoft")
        && (type.IsValueType || type.IsAbstract || type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) is not null);

    /// <summary>Whether the class says anything about this member, be it that authors shall leave it alone.</summary>
    public static bool IsMeant(MemberInfo member) =>
        member.IsDefined(typeof(NotAuthoredAttribute)) || member.IsDefined(typeof(AuthoredAttribute)) || member switch
        {
            FieldInfo field => field.IsPublic && !field.IsInitOnly,
            PropertyInfo property => property is { GetMethod.IsPublic: true, SetMethod.IsPublic: true },
            _ => false,
        };

    /// <summary>Null for one that authors can't set.</summary>
    public static AuthoredMember? Of(MemberInfo member)
    {
        if (member.IsDefined(typeof(NotAuthoredAttribute)))
            return null;
        if (member is PropertyInfo property && (property.GetMethod is null || property.SetMethod is null || property.GetIndexParameters().Length > 0))
            return null;
        // A struct is copied whole, and with it the methods of somebody else.
        var found = new AuthoredMember(member);
        return CanHold(found.Type) && !(found.IsEvent && member.DeclaringType!.IsValueType) ? found : null;
    }

    private static bool CanHold(Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (ElementOf(type) is { } element)
            return CanHold(element);
        return type.IsPrimitive && type != typeof(nint) && type != typeof(nuint) && type != typeof(char)
            || type.IsEnum || type == typeof(string)
            || typeof(EngineObject).IsAssignableFrom(type) || typeof(Transform).IsAssignableFrom(type)
            || typeof(Delegate).IsAssignableFrom(type)
            || IsRecord(type);
    }
}
