namespace MLib;

/// <summary>Boxes for numbers, for one thread at a time.</summary>
public sealed class KXBoxedIntPool(int cap)
{
    private const int DefaultCap = 4096;

    [ThreadStatic] private static KXBoxedIntPool? threadStatic;

    private readonly KXBoxedInt?[] idle = new KXBoxedInt?[cap];
    private int count;

    public KXPoolStatus TheStatus;

    public static readonly KXBoxedIntPool MainThreadIntPool = new(DefaultCap);
    public static KXBoxedIntPool ThreadStatic => threadStatic ??= new(DefaultCap);

    /// <summary>Over all pools of the process.</summary>
    public static int EverSpawned { get; private set; }
    public static int EverReturned { get; private set; }

    public KXBoxedInt Spawn(int value)
    {
        var box = Take();
        box.Union.Int = value;
        return box;
    }

    public KXBoxedInt Spawn(long value)
    {
        var box = Take();
        box.Union.Long = value;
        return box;
    }

    public KXBoxedInt Spawn(double value) => Spawn(BitConverter.DoubleToInt64Bits(value));

    public void Return(KXBoxedInt value)
    {
        EverReturned++;
        value.Union = default;
        value.BoxedIntPool = null;
        if (count < idle.Length)
        {
            TheStatus.Returned++;
            idle[count++] = value;
        }
        else
            TheStatus.Trashed++;
    }

    private KXBoxedInt Take()
    {
        EverSpawned++;
        TheStatus.Spawned++;
        if (count == 0)
        {
            TheStatus.Newed++;
            return new(0, this);
        }
        var box = idle[--count]!;
        idle[count] = null;
        box.BoxedIntPool = this;
        return box;
    }
}
