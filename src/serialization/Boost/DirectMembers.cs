namespace KXProtoBuf;

/// <summary>The members of a message that a <see cref="DirectReader"/> reads.</summary>
public sealed class DirectMembers
{
    /// <summary>Larger field numbers are rare, and would need large tables.</summary>
    private const int MostFields = 256;

    private readonly short[] places = [];

    /// <summary>By their places.</summary>
    internal readonly ProtoDecoratorBase[] Nodes = [];

    internal DirectMembers(DirectReader? reader, int[] fieldNumbers, ProtoDecoratorBase[] serializers)
    {
        if (reader is null || fieldNumbers is [])
            return;
        places = new short[Math.Min(fieldNumbers[^1] + 1, MostFields)];
        Array.Fill(places, (short)-1);
        Nodes = new ProtoDecoratorBase[reader.Members.Length];
        for (var i = 0; i < fieldNumbers.Length && fieldNumbers[i] < places.Length; i++)
            if (serializers[i] is IBoostedMember { DirectName: { } name } && Array.IndexOf(reader.Members, name) is var place and >= 0)
            {
                places[fieldNumbers[i]] = (short)place;
                Nodes[place] = serializers[i];
            }
    }

    /// <summary>False for a field that has to be read in another way.</summary>
    internal bool TryFind(int field, out int place) =>
        (place = (uint)field < (uint)places.Length ? places[field] : -1) >= 0;
}
