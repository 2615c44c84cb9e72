/*
 * Adapts a node for texts to Uri members: writing hands it OriginalString, and reading turns a
 * missing or empty text into null.
 */
namespace KXProtoBuf;

/// <summary>An address travels as the text that it was made from.</summary>
public sealed class UriDecorator(IProtoSerializer tail) : ProtoDecoratorBase(tail)
{
    public override Type ExpectedType => typeof(Uri);
    public override bool RequiresOldValue => false;
    public override bool ReturnsValue => true;

    public override void Write(object value, ProtoWriter writer) => Tail.Write(((Uri)value).OriginalString, writer);

    /// <summary>
    /// Without UriKind.RelativeOrAbsolute, a relative text such as a/b would throw.
    /// </summary>
    public override object? Read(object? value, ProtoReader reader) =>
        Tail.Read(null, reader) is string { Length: > 0 } text ? new Uri(text, UriKind.RelativeOrAbsolute) : null;
}
