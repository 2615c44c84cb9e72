/*
 * Holds a server's answer with its items, and reads both types straight from a ProtoReader. Reply
 * goes two ways: Code, Message and Version are read by Read, while Items is set and fetched
 * through delegates. Reply.Register also registers Item, so one call covers the message. ReplyJson
 * holds the generated JSON metadata for the same class, which lets both formats be timed on the
 * same object.
 */
using System.Text.Json.Serialization;

namespace Serialization.Bench;

/// <summary>What a server answers: about 200 bytes, or a difference of 20 KB.</summary>
[ProtoContract]
public sealed class Reply
{
    [ProtoMember(1)] public int Code { get; set; }
    [ProtoMember(2)] public string? Message { get; set; }
    [ProtoMember(3)] public long Version { get; set; }
    [ProtoMember(4)] public List<Item> Items { get; set; } = [];

    /// <summary>
    /// Depends on the count alone. With 5 items, numbers 0 and 3 have a text and the others null;
    /// item 3 has the key Equipment:23757 and the value 93.
    /// </summary>
    public static Reply Create(int items) => new()
    {
        Code = 1, Message = "升级成功", Version = 123_456_789,
        Items = [.. Enumerable.Range(0, items).Select(static i => new Item
        {
            Key = $"Equipment:{i * 7919}", Attribute = "Level", Value = i * 31, Text = i % 3 == 0 ? "精炼" : null,
        })],
    };

    public static void Register(Booster booster)
    {
        // Items is not among the names given to RegisterRead below, so it needs its own setter and
        // getter.
        booster.RegisterSet(typeof(Reply), nameof(Items), static (target, value) => ((Reply)target).Items = (List<Item>)value!);
        booster.RegisterGet(typeof(Reply), nameof(Items), static (target, _) => ((Reply)target).Items);
        Item.Register(booster);
        // The places in this list are the cases in Read, from 0 for Code to 2 for Version, each
        // one less than the ProtoMember number.
        booster.RegisterRead(typeof(Reply), new([nameof(Code), nameof(Message), nameof(Version)], static _ => new Reply(), Read));
    }

    private static void Read(object target, DirectMembers members, ProtoReader reader)
    {
        var it = (Reply)target;
        var source = new MemberSource(reader);
        while (source.TryNext(members, out var member))
            switch (member)
            {
                case 0: it.Code = source.ReadInt32(); break;
                case 1: it.Message = source.ReadString(); break;
                // The long is read by the reader itself and not by the source, so it stands
                // between Leave and Return. Keep the three calls in this order.
                case 2: source.Leave(); it.Version = reader.ReadInt64(); source.Return(); break;
            }
        source.End();
    }
}

[ProtoContract]
public sealed class Item
{
    [ProtoMember(1)] public string Key { get; set; } = "";
    [ProtoMember(2)] public string Attribute { get; set; } = "";
    [ProtoMember(3)] public int Value { get; set; }
    [ProtoMember(4)] public string? Text { get; set; }

    public static void Register(Booster booster)
    {
        // Takes the capacity it is given, so the list needn't grow until that many items are in.
        booster.RegisterListNew(typeof(List<Item>), static cap => new List<Item>(cap));
        // The order of the names has to match the cases in Read, 0 for Key to 3 for Text.
        booster.RegisterRead(typeof(Item), new([nameof(Key), nameof(Attribute), nameof(Value), nameof(Text)], static _ => new Item(), Read));
    }

    private static void Read(object target, DirectMembers members, ProtoReader reader)
    {
        var it = (Item)target;
        var source = new MemberSource(reader);
        // A member that doesn't come keeps its default: an empty text for Key and Attribute, 0 for
        // Value, null for Text.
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

[JsonSerializable(typeof(Reply))]
internal sealed partial class ReplyJson : JsonSerializerContext;
