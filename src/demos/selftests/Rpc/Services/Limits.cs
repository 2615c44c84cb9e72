namespace KXFrameWork.Rpc.Sample;

/// <summary>Callers say how long and how much; here it ends.</summary>
internal static class Limits
{
    private const int LongestWait = 60_000;
    private const int LargestBuffer = 16 << 20;
    private const int MostUpdates = 10_000;

    public static Task Wait(int milliseconds) => Task.Delay(Milliseconds(milliseconds));
    public static int Milliseconds(int wanted) => Check(wanted, LongestWait);
    public static int Size(int wanted) => Check(wanted, LargestBuffer);
    public static int Updates(int wanted) => Check(wanted, MostUpdates);

    private static int Check(int wanted, int most) => wanted >= 0 && wanted <= most
        ? wanted
        : throw new ArgumentOutOfRangeException(nameof(wanted), wanted, "[0, " + most + "]");
}
