namespace KXProtoBuf;

/// <summary>Generated code that reads messages of one type straight into its objects, without a box for numbers.</summary>
/// <param name="Members">The names of the members that it knows.</param>
/// <param name="Make">Makes an object; null for a struct, or a type that needs more than its name.</param>
/// <param name="Read">Reads members until a field comes that isn't one of them.</param>
public sealed record DirectReader(string[] Members, Func<ProtoReader, object>? Make, DirectReader.Reading Read)
{
    /// <param name="target">The object, or any box of a struct.</param>
    public delegate void Reading(object target, DirectMembers members, ProtoReader reader);

    public delegate void ReadingInPlace<T>(ref T target, DirectMembers members, ProtoReader reader) where T : struct;

    /// <summary>For a struct: as <see cref="Read"/>, without any box. A <see cref="ReadingInPlace{T}"/>.</summary>
    public Delegate? ReadInPlace { get; init; }
}
