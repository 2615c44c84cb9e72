/*
 * Turns a type into the text of a C# expression that makes a small value of it. TryWrite tests
 * cases from the special to the general and calls itself for the type under a nullable and,
 * through WriteIfNewed, for items. It only builds strings, so whatever it returns has to compile
 * where it is put.
 */
namespace KXProtoBuf;

/// <summary>Expressions for the values that warm the serializer up.</summary>
internal static class SampleSource
{
    /// <summary>Null for a type that generated code can't make.</summary>
    public static string? TryWrite(Type type)
    {
        var name = SourceName.Of(type);
        if (type == typeof(string))
            return "\"FAKE\"";
        // Has to come before the general array case: byte[] has no constructor without arguments,
        // so that case would leave the outer array empty.
        if (type == typeof(byte[][]))
            return "new byte[][] { new byte[] { 1 } }";
        if (type.IsPrimitive)
            return $"({name}){WriteNumber(type)}";
        if (Nullable.GetUnderlyingType(type) is { } value)
            return TryWrite(value);
        // Where WriteIfNewed gives null, the interpolation adds nothing: int[] becomes an empty
        // array.
        if (type.IsArray)
            return $"new {name} {{ {WriteIfNewed(type.GetElementType()!)} }}";
        if (!SerHelper.IsCreatable(type))
            return null;
        if (type.TryGetListMemberType(out var item))
            return $"new {name} {{ {WriteIfNewed(item)} }}";
        // Key and value both have to be classes that can be newed; Dictionary<int, string> falls
        // through to the last line and stays empty.
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>)
            && Array.TrueForAll(type.GetGenericArguments(), SerHelper.CanBeNewed))
            return $"new {name} {{ {{ {string.Join(", ", type.GetGenericArguments().Select(TryWrite))} }} }}";
        return $"new {name}()";
    }

    private static string? WriteIfNewed(Type type) => SerHelper.CanBeNewed(type) ? TryWrite(type) : null;

    /// <summary>
    /// 99 fits even an sbyte. IntPtr and UIntPtr are primitive but have the type code Object, so
    /// they end in the exception.
    /// </summary>
    private static string WriteNumber(Type type) => Type.GetTypeCode(type) switch
    {
        TypeCode.Boolean => "true",
        TypeCode.Char => "'a'",
        TypeCode.Single or TypeCode.Double => "99.99",
        TypeCode.Object => throw new NotSupportedException("MW程序编写错误：不支持[" + type + "]"),
        _ => "99",
    };
}
