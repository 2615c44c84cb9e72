namespace RV58;

/// <summary>What a new piece of equipment will be.</summary>
public sealed record EquipmentRoll(EquipmentBean Row, int Quality, string MainAttr, IReadOnlyList<string> SubAttrs);
