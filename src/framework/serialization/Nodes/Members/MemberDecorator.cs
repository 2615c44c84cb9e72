using System.Reflection;

namespace KXProtoBuf;

public static class MemberDecorator
{
    /// <param name="forType">The message type, which may have inherited the member.</param>
    /// <param name="tail">Reads and writes the member's value.</param>
    public static ProtoDecoratorBase Create(RuntimeTypeModel model, Type forType, MemberInfo member, IProtoSerializer tail) =>
        member is FieldInfo field
            ? Node.Create(typeof(FieldDecorator<>), [field.FieldType], model, forType, field, tail)
            : Node.Create(typeof(PropertyDecorator<>), [((PropertyInfo)member).PropertyType], model, forType, member, tail);

    /// <summary>Whether something new can be stored in the member.</summary>
    public static bool CanWrite(MemberInfo member)
    {
        ArgumentNullException.ThrowIfNull(member);
        return member is FieldInfo || member is PropertyInfo property && GetSetMethod(property) is not null;
    }

    /// <summary>A method Set and the property's name comes before the property's own setter, which needn't be public.</summary>
    internal static MethodInfo? GetSetMethod(PropertyInfo property)
    {
        var shadow = property.ReflectedType!.GetMethod("Set" + property.Name, [property.PropertyType]);
        return shadow is { IsStatic: false } && shadow.ReturnType == typeof(void) ? shadow : property.GetSetMethod(nonPublic: true);
    }
}
