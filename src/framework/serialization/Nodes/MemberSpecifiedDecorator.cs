namespace KXProtoBuf;

/// <summary>A member that a second one switches on and off: it is written while that one says so, and reading sets it.</summary>
/// <param name="tail">Gets the object that has both.</param>
public sealed class MemberSpecifiedDecorator(
    Func<object, bool>? getSpecified, Action<object, bool>? setSpecified, IProtoSerializer tail) : ProtoDecoratorBase(tail)
{
    public override Type ExpectedType => Tail.ExpectedType;
    public override bool RequiresOldValue => Tail.RequiresOldValue;
    public override bool ReturnsValue => Tail.ReturnsValue;

    public override void Write(object value, ProtoWriter writer)
    {
        if (getSpecified is null || getSpecified(value))
            Tail.Write(value, writer);
    }

    public override object? Read(object? value, ProtoReader reader)
    {
        var result = Tail.Read(value, reader);
        setSpecified?.Invoke(value!, true);
        return result;
    }
}
