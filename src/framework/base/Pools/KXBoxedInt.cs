using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace MLib;

/// <summary>
/// A number as an object, to be used again. Whoever gets one reads it once, with the cast to the type that was put in:
/// that gives the box back to its pool.
/// </summary>
public sealed class KXBoxedInt
{
    public DoubleIntsBytesUnion Union;

    /// <summary>Where the box goes back to; null while nobody has borrowed it.</summary>
    public KXBoxedIntPool? BoxedIntPool;

    public KXBoxedInt(int v, KXBoxedIntPool? pool = null) : this(pool) => Union.Int = v;
    public KXBoxedInt(long v, KXBoxedIntPool? pool = null) : this(pool) => Union.Long = v;
    public KXBoxedInt(double v, KXBoxedIntPool? pool = null) : this(pool) => Union.Double = v;

    private KXBoxedInt(KXBoxedIntPool? pool)
    {
        EverCreated++;
        BoxedIntPool = pool;
    }

    public static int EverCreated { get; private set; }

    public int Int { get => Union.Int; set => Union.Int = value; }
    public double Double { get => Union.Double; set => Union.Double = value; }

    public int CastAndReturn_int() => CastAndReturn<int>();
    public uint CastAndReturn_uint() => CastAndReturn<uint>();
    public short CastAndReturn_short() => CastAndReturn<short>();
    public ushort CastAndReturn_ushort() => CastAndReturn<ushort>();
    public char CastAndReturn_char() => CastAndReturn<char>();
    public byte CastAndReturn_byte() => CastAndReturn<byte>();
    public sbyte CastAndReturn_sbyte() => CastAndReturn<sbyte>();
    public bool CastAndReturn_bool() => CastAndReturn<bool>();
    public float CastAndReturn_float() => CastAndReturn<float>();
    public long CastAndReturn_long() => CastAndReturn<long>();
    public ulong CastAndReturn_ulong() => CastAndReturn<ulong>();
    public double CastAndReturn_double() => CastAndReturn<double>();

    /// <summary>All numbers begin at the first byte, low byte first, so that a smaller type reads the low bits.</summary>
    public T CastAndReturn<T>() where T : unmanaged
    {
        T value;
        if (typeof(T) == typeof(bool))
            value = (T)(object)(Union.Int == 1);
        else
            value = MemoryMarshal.Read<T>(MemoryMarshal.AsBytes(new ReadOnlySpan<long>(in Union.Long)));
        Return();
        return value;
    }

    /// <summary>For a number in one of these boxes or in one of the platform's.</summary>
    public static int SmartCastAndReturn(object obj) => obj is KXBoxedInt box ? box.CastAndReturn_int() : (int)obj;
    public static long SmartCastAndReturnLong(object obj) => obj is KXBoxedInt box ? box.CastAndReturn_long() : (long)obj;
    public static double SmartCastAndReturnDouble(object obj) => obj is KXBoxedInt box ? box.CastAndReturn_double() : (double)obj;

    public void Return() => BoxedIntPool?.Return(this);

    /// <summary>For a box that has come from another thread.</summary>
    public void ReturnToThreadStatic() => KXBoxedIntPool.ThreadStatic.Return(this);

    /// <summary>Compares the bytes: two NaN can be equal, and 0.0 is not -0.0.</summary>
    public override bool Equals(object? obj) => obj is KXBoxedInt other && other.Union.Long == Union.Long;

    /// <summary>The code of the box itself, since the number in it changes.</summary>
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}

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

/// <summary>Eight bytes, seen as one number or another.</summary>
[StructLayout(LayoutKind.Explicit)]
public struct DoubleIntsBytesUnion
{
    [FieldOffset(0)] public double Double;
    [FieldOffset(0)] public long Long;
    [FieldOffset(0)] public int Int;
    [FieldOffset(4)] public int Int2;
    [FieldOffset(0)] public uint UInt;
    [FieldOffset(0)] public short Short;
    [FieldOffset(0)] public sbyte SByte;
    [FieldOffset(0)] public char Char;
    [FieldOffset(0)] public byte Byte0;
    [FieldOffset(1)] public byte Byte1;
    [FieldOffset(2)] public byte Byte2;
    [FieldOffset(3)] public byte Byte3;
    [FieldOffset(4)] public byte Byte4;
    [FieldOffset(5)] public byte Byte5;
    [FieldOffset(6)] public byte Byte6;
    [FieldOffset(7)] public byte Byte7;
}
