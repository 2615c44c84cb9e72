namespace KXProtoBuf;

/// <summary>What generated accessors did for one thread.</summary>
public sealed class BoosterCounts
{
    /// <summary>Objects, lists, and structs in pooled boxes and in ordinary ones.</summary>
    public int NewCount, NewListCount, NewStructKXBoxCount, StructOldBoxCount;

    public int SetCount, GetCount;

    /// <summary>Numbers and structs that came in ordinary boxes.</summary>
    public int DeBoxCount, StructDeBoxCount;
}
