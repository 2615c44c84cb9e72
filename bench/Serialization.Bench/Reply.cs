/*
 * Holds a server's answer, builds one with a chosen number of items and registers the delegates
 * that make it and set its members. Register goes on to Item, so one call covers both types.
 * Create draws no random numbers, so the same count gives the same reply.
 */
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
    /// Item 3 gets the key Equipment:23757, the value 93 and a text. Item 4 gets no text, as only
    /// multiples of 3 have one.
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
        booster.RegisterNew(typeof(Reply), static _ => new Reply());
        booster.RegisterSet(typeof(Reply), nameof(Code), static (target, value) =>
            ((Reply)target).Code = value is KXBoxedInt box ? box.CastAndReturn_int() : (int)value!);
        booster.RegisterSet(typeof(Reply), nameof(Message), static (target, value) => ((Reply)target).Message = (string?)value);
        // A KXBoxedInt needs the cast to long here. Otherwise the value must be a boxed long:
        // unboxing a boxed int as long throws.
        booster.RegisterSet(typeof(Reply), nameof(Version), static (target, value) =>
            ((Reply)target).Version = value is KXBoxedInt box ? box.CastAndReturn_long() : (long)value!);
        booster.RegisterSet(typeof(Reply), nameof(Items), static (target, value) => ((Reply)target).Items = (List<Item>)value!);
        booster.RegisterGet(typeof(Reply), nameof(Items), static (target, _) => ((Reply)target).Items);
        Item.Register(booster);
    }
}
