using System.Reflection;

namespace KXProtoBuf;

public static class SurrogateSerializer
{
    /// <param name="forType">The type of the objects.</param>
    /// <param name="declaredType">The type that travels in their place.</param>
    /// <param name="rootTail">Writes and reads that one.</param>
    public static IProtoTypeSerializer Create(Type forType, Type declaredType, IProtoSerializer rootTail) =>
        (IProtoTypeSerializer)Activator.CreateInstance(
            typeof(SurrogateSerializer<,>).MakeGenericType(forType, declaredType),
            rootTail, GetConversion(forType, declaredType, true), GetConversion(forType, declaredType, false))!;

    private static MethodInfo GetConversion(Type forType, Type declaredType, bool toTail)
    {
        var (from, to) = toTail ? (forType, declaredType) : (declaredType, forType);
        return Find(declaredType) ?? Find(forType) ?? throw new InvalidOperationException(
            $"No suitable conversion operator found for surrogate: {forType} / {declaredType}");

        MethodInfo? Find(Type type)
        {
            var fitting = type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
                .Where(one => one.ReturnType == to && one.GetParameters() is [var only] && only.ParameterType == from).ToArray();
            return Array.Find(fitting, static one => one.IsDefined(typeof(ProtoConverterAttribute)))
                ?? Array.Find(fitting, static one => one.Name is "op_Implicit" or "op_Explicit");
        }
    }
}
