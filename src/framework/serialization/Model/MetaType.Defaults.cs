using System.Reflection;
using System.Runtime.CompilerServices;

namespace KXProtoBuf;

// A member isn't written if a new object has its value anyway. That isn't always zero.
public sealed partial class MetaType
{
    private object? freshObject;

    private IEnumerable<MetaType> WithDerivedTypes =>
        subTypes.SelectMany(static one => one.DerivedType.WithDerivedTypes).Prepend(this);

    /// <summary>The value that is left out by default; null for a type that has none.</summary>
    internal static object? GetZero(Type type) =>
        type.IsPrimitive || type.IsEnum || type == typeof(decimal) || type == typeof(TimeSpan) || type == typeof(Guid)
            ? RuntimeHelpers.GetUninitializedObject(type)
            : null;

    /// <summary>Whether all new objects have this value, also those of derived types. Where that can't be told: no.</summary>
    internal bool StartsWith(MemberInfo member, object value)
    {
        try
        {
            return WithDerivedTypes.All(one => one.Type.IsAbstract || one.freshObject is { } fresh
                && value.Equals(member is FieldInfo field ? field.GetValue(fresh) : ((PropertyInfo)member).GetValue(fresh)));
        }
        catch (TargetInvocationException)
        {
            return false;
        }
    }

    /// <summary>Comes before the model's lock is taken: constructors may wait for others who need it.</summary>
    private void MakeFreshObjects()
    {
        if (!Type.IsEnum && fields.Exists(static one => one.DefaultValue is not null))
            foreach (var one in WithDerivedTypes)
                one.MakeFreshObject();
    }

    private void MakeFreshObject()
    {
        if (Type.IsAbstract || freshObject is not null)
            return;
        var type = ConstructType ?? Type;
        try
        {
            freshObject = UseConstructor ? Activator.CreateInstance(type, nonPublic: true) : RuntimeHelpers.GetUninitializedObject(type);
        }
        catch (Exception e) when (e is MissingMethodException or TargetInvocationException)
        {
            // Then all members are written, whatever they are.
        }
    }
}
