using System.Reflection;

namespace KXProtoBuf;

/// <summary>Makes nodes for types that are known only at run time.</summary>
internal static class Node
{
    public static ProtoDecoratorBase Create(Type generic, Type[] types, params object?[] arguments) =>
        (ProtoDecoratorBase)Activator.CreateInstance(
            generic.MakeGenericType(types), BindingFlags.Public | BindingFlags.Instance | BindingFlags.DoNotWrapExceptions,
            null, arguments, null)!;
}
