namespace KXProtoBuf;

internal interface IBoostedMember
{
    /// <summary>The <see cref="Booster"/> has all that is needed to read the member of a struct in a pooled box.</summary>
    bool WorksInBox { get; }

    /// <summary>The member's name, if a <see cref="DirectReader"/> can read it.</summary>
    string? DirectName { get; }

    /// <summary>How values come that it can read.</summary>
    ReadOnlySpan<WireType> DirectWireTypes { get; }
}
