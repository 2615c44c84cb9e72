using System.Reflection;

namespace KXProtoBuf;

/// <summary>A value that travels as its text, because its type reads its own texts.</summary>
public sealed class ParseableSerializer : IProtoSerializer
{
    private readonly MethodInfo parse;

    private ParseableSerializer(MethodInfo parse) => this.parse = parse;

    public Type ExpectedType => parse.DeclaringType!;
    public bool RequiresOldValue => false;
    public bool ReturnsValue => true;

    /// <summary>
    /// Null unless the type itself has a public static Parse for texts, and, being a struct, a text form of its own.
    /// </summary>
    public static ParseableSerializer? TryCreate(Type type)
    {
        ArgumentNullException.ThrowIfNull(type);
        const BindingFlags own = BindingFlags.Public | BindingFlags.DeclaredOnly;
        var parse = type.GetMethod("Parse", own | BindingFlags.Static, [typeof(string)]);
        if (parse is null || parse.ReturnType != type)
            return null;
        if (type.IsValueType && type.GetMethod(nameof(ToString), own | BindingFlags.Instance, [])?.ReturnType != typeof(string))
            return null;
        return new(parse);
    }

    public object? Read(object? value, ProtoReader reader) =>
        parse.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [reader.ReadString()], null);

    public void Write(object value, ProtoWriter writer) => ProtoWriter.WriteString(value.ToString()!, writer);
}
