namespace KXFrameWork.Common;

/// <summary>The levels of a logger that get somewhere, for whoever passes lines to it: the others are dropped at once.</summary>
public sealed class LogLevels
{
    private int bits;

    public bool Has(KXLogLevel level) => (Volatile.Read(ref bits) & Bit(level)) != 0;

    public void Set(int newBits) => Volatile.Write(ref bits, newBits);

    public static int Bit(KXLogLevel level) => 1 << (int)level;
}
