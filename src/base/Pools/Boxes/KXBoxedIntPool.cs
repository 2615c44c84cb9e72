/*
 * Lends boxes that carry a number in a shared eight byte union and keeps returned ones in a stack
 * of cap places. Take serves all Spawn overloads: it pops an idle box or makes one. The pool has
 * no lock, so each thread gets its own through ThreadStatic.
 */
namespace MLib;

/// <summary>Boxes for numbers, for one thread at a time.</summary>
public sealed class KXBoxedIntPool(int cap)
{
    private const int DefaultCap = 4096;

    private static readonly SpreadKXCounter counter = new();
    /// <summary>
    /// An initializer would run for one thread only, so the property makes the pool at each
    /// thread's first read.
    /// </summary>
    [ThreadStatic] private static KXBoxedIntPool? threadStatic;

    private readonly KXBoxedInt?[] idle = new KXBoxedInt?[cap];
    private readonly int place = SpreadKXCounter.TakePlace();
    private int count;

    public KXPoolStatus TheStatus;

    public static readonly KXBoxedIntPool MainThreadIntPool = new(DefaultCap);
    public static KXBoxedIntPool ThreadStatic => threadStatic ??= new(DefaultCap);

    /// <summary>Over all pools of the process.</summary>
    public static int EverSpawned => counter.Touched;
    /// <summary>
    /// Made minus alive: after 10 spawned with 3 still out, 7.
    /// </summary>
    public static int EverReturned => counter.Touched - counter.Count;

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

    /// <summary>
    /// Stores the bits as a long; the union's Double reads the same eight bytes.
    /// </summary>
    public KXBoxedInt Spawn(double value) => Spawn(BitConverter.DoubleToInt64Bits(value));

    public void Return(KXBoxedInt value)
    {
        counter.Dec(place);
        // Clears all eight bytes, because Spawn(int) writes just four of them.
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
        counter.Inc(place);
        TheStatus.Spawned++;
        if (count == 0)
        {
            TheStatus.Newed++;
            return new(0, this);
        }
        var box = idle[--count]!;
        // The pool must not keep a box alive that is lent out.
        idle[count] = null;
        box.BoxedIntPool = this;
        return box;
    }
}
