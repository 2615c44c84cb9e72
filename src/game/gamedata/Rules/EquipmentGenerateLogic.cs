namespace RV58;

/// <summary>
/// Rolls a piece of a set: which one, how good, and what it does. The values of its effects come from their rows. The game host
/// rolls by rows alone: <c>equip_main_0</c> to <c>equip_sub</c> of the key values.
/// </summary>
public static class EquipmentGenerateLogic
{
    private static readonly string[] WeaponMainAttr = ["attack_p"];
    private static readonly string[] ArmorMainAttr = ["hp_p"];
    private static readonly string[] AccessoryMainAttr =
        ["attack", "attack_p", "hp_p", "hp", "atkspeed_p", "movespeed_p", "skilldmg_p", "atkdmg_p", "dart_p", "reborntime_p", "shield_p"];
    private static readonly string[] SubAttr = ["attack", "attack_p", "hp_p", "hp", "atkspeed_p", "skilldmg_p", "atkdmg_p", "shield_p"];
    private static readonly string[] AccessorySubAttr = ["movespeed_p", "dart_p", "reborntime_p"];

    public static EquipmentRoll GenerateEquipment(string taozhuangId) => GenerateEquipment(taozhuangId, Random.Shared);

    public static EquipmentRoll GenerateEquipment(string taozhuangId, Random random)
    {
        if (TaozhuangBean.Get(taozhuangId)?.equipments is not { Length: > 0 } pieces)
            throw new KeyNotFoundException("No set of equipment: " + taozhuangId);
        var row = pieces[random.Next(pieces.Length)];
        var quality = random.Next(1, 4);
        var (main, sub) = row.type switch
        {
            0 => (WeaponMainAttr, SubAttr),
            1 => (ArmorMainAttr, SubAttr),
            2 => (AccessoryMainAttr, [.. SubAttr, .. AccessorySubAttr]),
            _ => throw new ArgumentOutOfRangeException(nameof(taozhuangId), row.type, $"{row.id} is no weapon, armor or accessory"),
        };
        var count = GetSubAttrCountByQuality(quality);
        if (sub.Length < count)
            throw new InvalidOperationException("副词条数量不足");
        var mainAttr = main[random.Next(main.Length)];
        var shuffled = sub.ToArray();
        random.Shuffle(shuffled);
        return new(row, quality, mainAttr, shuffled[..count]);
    }

    public static int GetSubAttrCountByQuality(int quality) =>
        quality is >= 1 and <= 4 ? quality : throw new ArgumentOutOfRangeException(nameof(quality), quality, null);
}

/// <summary>What a new piece of equipment will be.</summary>
public sealed record EquipmentRoll(EquipmentBean Row, int Quality, string MainAttr, IReadOnlyList<string> SubAttrs);
