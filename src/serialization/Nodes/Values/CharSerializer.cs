namespace KXProtoBuf;

/// <summary>A character travels as its number.</summary>
public sealed class CharSerializer : NumberSerializer<char>
{
    public override char ReadValue(ProtoReader reader) => (char)reader.ReadUInt16();
    public override void WriteValue(char value, ProtoWriter writer) => ProtoWriter.WriteUInt16(value, writer);
    protected override KXBoxedInt Box(char value, KXBoxedIntPool pool) => pool.Spawn((int)value);
}
