namespace KXProtoBuf;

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
