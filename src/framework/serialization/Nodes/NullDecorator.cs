/*
 * Gives each item a message of its own, because a list has no other way to mark a null: null
 * becomes an empty message, and anything else goes into field 1 through Tail.
 */
namespace KXProtoBuf;

/// <summary>Lets items be null: each is a message with one field, or none.</summary>
public sealed class NullDecorator : ProtoDecoratorBase
{
    private const int Tag = 1;

    /// <param name="tail">Reads and writes field 1.</param>
    public NullDecorator(IProtoSerializer tail) : base(tail)
    {
        // Read takes the item from what Tail gives back, so a tail that only changes an object in
        // place won't do.
        if (!tail.ReturnsValue)
            throw new NotSupportedException("NullDecorator only supports implementations that return values");
        var type = tail.ExpectedType;
        // int becomes int?, while int? and string can be null already and stay as they are.
        ExpectedType = type.IsValueType && Nullable.GetUnderlyingType(type) is null ? typeof(Nullable<>).MakeGenericType(type) : type;
    }

    public override Type ExpectedType { get; }
    public override bool RequiresOldValue => true;
    public override bool ReturnsValue => true;

    public override void Write(object? value, ProtoWriter writer)
    {
        var token = ProtoWriter.StartSubItem(value, writer);
        if (value is not null)
            Tail.Write(value, writer);
        ProtoWriter.EndSubItem(token, writer);
    }

    public override object? Read(object? value, ProtoReader reader)
    {
        var token = ProtoReader.StartSubItem(reader);
        // If field 1 never comes, value goes back as it was passed, so an empty message read with
        // null gives null.
        while (reader.ReadFieldHeader() is var field and > 0)
            if (field == Tag)
                value = Tail.Read(Tail.RequiresOldValue ? value : null, reader);
            else
                reader.SkipField();
        ProtoReader.EndSubItem(token, reader);
        return value;
    }
}
