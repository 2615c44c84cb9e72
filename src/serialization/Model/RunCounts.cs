namespace KXProtoBuf;

/// <summary>
/// What a thread did with a type model. Threads count apart, since all of them count at every member; the model's
/// <see cref="RunStatus"/> adds up.
/// </summary>
public sealed class RunCounts(ISimpleStrSer ser, ISimpleStrDeSer deSer)
{
    /// <summary>Objects made by reflection.</summary>
    public int ActivatorCount;

    /// <summary>Texts that were looked up among those read before, those found there, and their characters.</summary>
    public int StringCount, StringInternCount, StringLenTotal, StringInternLenTotal;

    /// <summary>Members that were read and set by reflection, of structs and of others.</summary>
    public int OldGetStructCount, OldSetStructCount, OldGetOtherCount, OldSetOtherCount;

    /// <summary>Structs and numbers in ordinary boxes.</summary>
    public int StructBoxedCount, BoxedCount;

    /// <summary>Collections of the application that were filled in place, and their items.</summary>
    public int KXFullCollectionCount, KXFullCollectionSize;

    public int MaxPooledListSize, MaxPooledListCount, TotalPooledListCount;

    public KXPoolStatus BoxedIntPoolStatus;

    internal StrSerCountDecor StrSer = new(ser);
    internal StrDeSerCountDecor StrDeSer = new(deSer);

    /// <summary>Only how many lists there were stays.</summary>
    internal void Reset()
    {
        ActivatorCount = 0;
        StringCount = StringInternCount = StringLenTotal = StringInternLenTotal = 0;
        OldGetStructCount = OldSetStructCount = OldGetOtherCount = OldSetOtherCount = 0;
        StructBoxedCount = BoxedCount = 0;
        KXFullCollectionCount = KXFullCollectionSize = 0;
        MaxPooledListSize = MaxPooledListCount = 0;
        BoxedIntPoolStatus.Reset();
    }
}
