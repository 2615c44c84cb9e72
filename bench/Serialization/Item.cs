/*
 * Holds one entry of a reply and reads it straight from a ProtoReader, with no setter call for
 * each member. Register gives the booster the member names, a factory and Read. Read then takes
 * member after member from a MemberSource until there are no more.
 */
namespace Serialization.Bench;

[ProtoContract]
public sealed class Item
{
    [ProtoMember(1)] public string Key { get; set; } = "";
    [ProtoMember(2)] public string Attribute { get; set; } = "";
    [ProtoMember(3)] public int Value { get; set; }
    [ProtoMember(4)] public string? Text { get; set; }

    public static void Register(Booster booster)
    {
        booster.RegisterListNew(typeof(List<Item>), static cap => new List<Item>(cap));
        // A name's place in this list is its case in Read: Key 0, Attribute 1, Value 2, Text 3.
        // Change both together.
        booster.RegisterRead(typeof(Item), new([nameof(Key), nameof(Attribute), nameof(Value), nameof(Text)], static _ => new Item(), Read));
    }

    private static void Read(object target, DirectMembers members, ProtoReader reader)
    {
        var it = (Item)target;
        var source = new MemberSource(reader);
        // Members may come in any order, and one that doesn't come keeps the value it had.
        while (source.TryNext(members, out var member))
            switch (member)
            {
                case 0: it.Key = source.ReadString(); break;
                case 1: it.Attribute = source.ReadString(); break;
                case 2: it.Value = source.ReadInt32(); break;
                case 3: it.Text = source.ReadString(); break;
            }
        source.End();
    }
}
