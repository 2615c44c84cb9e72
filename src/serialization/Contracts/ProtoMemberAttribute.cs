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
}
