/*
 * Writes and reads one recursive message by hand, with the field numbers and layouts spelled out
 * on both sides. Model hands the static Write and Read to a WireModel as callbacks; ToHex starts
 * the writing, and children in field 9 go through WriteObject and ReadObject instead of direct
 * calls. Both sides must agree on numbers and layouts, except that fields 1000 and 1001 are
 * written but have no case in Read. Reading a message goes on until the next header is 0.
 */
namespace Serialization.Tests.Wire;

/// <summary>A message that holds itself, a value of every kind, and fields that its reader doesn't know.</summary>
internal sealed class Branch
{
    public int Number;
    public string Name = "";
    public long Big;
    public double Real;
    public byte[] Bytes = [];
    public DateTime Date;
    public decimal Price;
    public Guid Id;
    /// <summary>
    /// Read only adds here, so reading into a Branch that already has children keeps them and puts
    /// the new ones behind.
    /// </summary>
    public readonly List<Branch> Branches = [];

    public static WireModel Model => new() { OnWrite = Write, OnRead = Read };

    /// <summary>A tree with long and short texts, some of them behind the end of a buffer.</summary>
    public static Branch Sample()
    {
        var root = new Branch { Number = -5, Name = "青岚谷", Big = 1L << 40, Real = 0.1, Price = 12.5m, Id = Guid.NewGuid() };
        for (var i = 0; i < 6; i++)
        {
            // Child 0 has an empty text and no bytes; child 5 has 485 characters, which are 1455
            // bytes in UTF-8, and 200 bytes. DamagedDataTests counts these six children among the
            // places where a cut leaves a whole message.
            var child = new Branch { Number = i * 1000, Name = new('字', i * 97), Date = new(2024, 1, 1 + i), Bytes = new byte[i * 40] };
            child.Branches.Add(new() { Number = i, Name = "叶" });
            root.Branches.Add(child);
        }
        return root;
    }

    public string ToHex() => Model.Write(writer => Write(this, writer));

    /// <summary>
    /// Writes defaults, too, so the first eight fields are there in each branch. DamagedDataTests
    /// relies on that number.
    /// </summary>
    public static void Write(object value, ProtoWriter writer)
    {
        var branch = (Branch)value;
        ProtoWriter.WriteFieldHeader(1, WireType.Variant, writer);
        ProtoWriter.WriteInt32(branch.Number, writer);
        ProtoWriter.WriteFieldHeader(2, WireType.String, writer);
        ProtoWriter.WriteString(branch.Name, writer);
        ProtoWriter.WriteFieldHeader(3, WireType.SignedVariant, writer);
        ProtoWriter.WriteInt64(branch.Big, writer);
        ProtoWriter.WriteFieldHeader(4, WireType.Fixed64, writer);
        ProtoWriter.WriteDouble(branch.Real, writer);
        ProtoWriter.WriteFieldHeader(5, WireType.String, writer);
        ProtoWriter.WriteBytes(branch.Bytes, writer);
        ProtoWriter.WriteFieldHeader(6, WireType.String, writer);
        BclHelpers.WriteDateTime(branch.Date, writer);
        ProtoWriter.WriteFieldHeader(7, WireType.StartGroup, writer);
        BclHelpers.WriteDecimal(branch.Price, writer);
        ProtoWriter.WriteFieldHeader(8, WireType.String, writer);
        BclHelpers.WriteGuid(branch.Id, writer);
        foreach (var one in branch.Branches)
        {
            ProtoWriter.WriteFieldHeader(9, WireType.String, writer);
            ProtoWriter.WriteObject(one, 0, writer);
        }
        ProtoWriter.WriteFieldHeader(1000, WireType.StartGroup, writer);
        BclHelpers.WriteGuid(branch.Id, writer);
        ProtoWriter.WriteFieldHeader(1001, WireType.String, writer);
        ProtoWriter.WriteString(branch.Name, writer);
    }

    public static object Read(object? value, ProtoReader reader)
    {
        var branch = value as Branch ?? new();
        while (reader.ReadFieldHeader() is var field and > 0)
            switch (field)
            {
                case 1:
                    branch.Number = reader.ReadInt32();
                    break;
                case 2:
                    branch.Name = reader.ReadString();
                    break;
                case 3:
                    // The header marks plain and signed variants alike, so the reader has to be
                    // told: 1L << 40 travels as 1L << 41 and would otherwise come back as that.
                    reader.Hint(WireType.SignedVariant);
                    branch.Big = reader.ReadInt64();
                    break;
                case 4:
                    branch.Real = reader.ReadDouble();
                    break;
                case 5:
                    branch.Bytes = ProtoReader.AppendBytes(null, reader);
                    break;
                case 6:
                    branch.Date = BclHelpers.ReadDateTime(reader);
                    break;
                case 7:
                    branch.Price = BclHelpers.ReadDecimal(reader);
                    break;
                case 8:
                    branch.Id = BclHelpers.ReadGuid(reader);
                    break;
                case 9:
                    // The outer loop has taken the first header already. TryReadFieldHeader takes
                    // the next one only if it is 9 again and leaves others to the outer loop.
                    do
                        branch.Branches.Add((Branch)ProtoReader.ReadObject(null, 0, reader)!);
                    while (reader.TryReadFieldHeader(9));
                    break;
                default:
                    reader.SkipField();
                    break;
            }
        return branch;
    }
}
