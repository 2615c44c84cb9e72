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

/// <summary>The members of a message that a <see cref="DirectReader"/> reads.</summary>
public sealed class DirectMembers
{
    /// <summary>Larger field numbers are rare, and would need large tables.</summary>
    private const int MostFields = 256;

    /// <summary>By headers, so that one look tells the member and how it is laid out; -1 for those that have to be read in another way.</summary>
    private readonly short[] places = [];

    private readonly DirectMember[] members = [];

    internal DirectMembers(DirectReader? reader, int[] fieldNumbers, ProtoDecoratorBase[] serializers)
    {
        if (reader is null || fieldNumbers is [])
            return;
        places = new short[Math.Min(fieldNumbers[^1] + 1, MostFields) * 8];
        Array.Fill(places, (short)-1);
        members = new DirectMember[reader.Members.Length];
        for (var i = 0; i < fieldNumbers.Length && fieldNumbers[i] < MostFields; i++)
            if (serializers[i] is IBoostedMember { DirectName: { } name } member && Array.IndexOf(reader.Members, name) is var place and >= 0)
            {
                foreach (var wireType in member.DirectWireTypes)
                    places[fieldNumbers[i] << 3 | (int)wireType] = (short)place;
                members[place] = new(serializers[i]);
            }
    }

    internal ref readonly DirectMember this[int place] => ref members[place];

    /// <returns>Below zero for a field that has to be read in another way.</returns>
    internal int Find(uint header) => header < (uint)places.Length ? places[header] : -1;
}

/// <summary>How generated code reads a member that is no number or text: by the first of these nodes that there is.</summary>
internal readonly struct DirectMember(ProtoDecoratorBase node)
{
    /// <summary>Of a single value, such as a date.</summary>
    public readonly IValueNode? Value = (node.Next as ProtoDecoratorBase)?.Value;

    public readonly SubItemSerializer? Message = (node.Next as ProtoDecoratorBase)?.Message;

    /// <summary>Of the messages in a collection.</summary>
    public readonly SubItemSerializer? Item = (node.Next as ICollectionNode)?.Item;

    /// <summary>Reads any member.</summary>
    public readonly ProtoDecoratorBase Node = node;
}
