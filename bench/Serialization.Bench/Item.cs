/*
 * Holds one entry of a reply and gives a booster the delegates that make items and lists of them
 * and set each member. A setter is stored under its member's name and gets both target and value
 * as object, so it casts them itself. Reply.Register calls Register here.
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
        booster.RegisterNew(typeof(Item), static _ => new Item());
        booster.RegisterListNew(typeof(List<Item>), static cap => new List<Item>(cap));
        booster.RegisterSet(typeof(Item), nameof(Key), static (target, value) => ((Item)target).Key = (string)value!);
        booster.RegisterSet(typeof(Item), nameof(Attribute), static (target, value) => ((Item)target).Attribute = (string)value!);
        // The number comes either in a KXBoxedInt or as a boxed int. Another type, or null, throws
        // in the cast.
        booster.RegisterSet(typeof(Item), nameof(Value), static (target, value) =>
            ((Item)target).Value = value is KXBoxedInt box ? box.CastAndReturn_int() : (int)value!);
        booster.RegisterSet(typeof(Item), nameof(Text), static (target, value) => ((Item)target).Text = (string?)value);
    }
}
