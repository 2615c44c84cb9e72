namespace KXProtoBuf;

/// <summary>How a collection travels, and what becomes of the one that a member has.</summary>
/// <param name="ItemWireType">Of the items in a packed field; <see cref="WireType.None"/> if they can't be packed.</param>
/// <param name="SupportNull">Items may be null.</param>
/// <param name="IsFull">See <see cref="KXFullCollectionAttribute"/>.</param>
public sealed record CollectionLayout(
    int FieldNumber, WireType ItemWireType, bool WritePacked = false, bool ReturnList = true, bool OverwriteList = false,
    bool SupportNull = false, bool IsFull = false);
