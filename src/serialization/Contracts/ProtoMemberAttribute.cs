namespace KXProtoBuf;

/// <summary>A member of a message.</summary>
/// <param name="tag">
/// Its number, which never changes: stored files and peers know the member by it. 0 leaves it to the contract to number
/// its members by name.
/// </param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ProtoMemberAttribute(int tag = 0) : Attribute
{
    public int Tag { get; } = tag;

    /// <summary>Stands for the member's own name where names give numbers, so that a member can be renamed.</summary>
    public string? Name { get; set; }

    public DataFormat DataFormat { get; set; }

    /// <summary>Is written even when it has its default value.</summary>
    public bool IsRequired { get; set; }

    /// <summary>Numbers of a collection follow each other without headers.</summary>
    public bool IsPacked { get; set; }

    /// <summary>What is read replaces a collection instead of being added to it.</summary>
    public bool OverwriteList { get; set; }

    /// <summary>An object that several members mean is one object after reading, too. It may lead back to itself.</summary>
    public bool AsReference { get; set; }

    /// <summary>The object's own type travels with it. It needs a contract, and the reader has to know it.</summary>
    public bool DynamicType { get; set; }
}
