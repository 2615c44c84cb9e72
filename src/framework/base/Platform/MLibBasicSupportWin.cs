using System.Net;

namespace MLib;

/// <summary>Writes to the text console, a colour for each kind of line.</summary>
public sealed class MLibBasicSupportWin : IMLibBasicSupport
{
    public static readonly MLibBasicSupportWin Instance = new();

    private MLibBasicSupportWin() { }

    public string Name => "WIN";
    public int FrameCount => -1;

    /// <summary>An information line can ask for another colour with a mark in its text.</summary>
    public void Info(string format, params object?[] args)
    {
        var line = LogText.Format(format, args);
        var (mark, color) =
            line.Contains('₪') ? ("₪", ConsoleColor.Green)
            : line.Contains('₴') ? ("₴", ConsoleColor.Red)
            : line.Contains('₹') ? ("₹", ConsoleColor.Gray)
            : (null, ConsoleColor.White);
        Write(color, mark is null ? line : line.Replace(mark, "", StringComparison.Ordinal));
    }

    public void Gray(string format, params object?[] args) => Write(ConsoleColor.Gray, LogText.Format(format, args));
    public void Error(string format, params object?[] args) => Write(ConsoleColor.Red, LogText.Format(format, args));
    public void Warn(string format, params object?[] args) => Write(ConsoleColor.Yellow, LogText.Format(format, args));
    public void Success(string format, params object?[] args) => Write(ConsoleColor.Green, LogText.Format(format, args));

    public void TrySetServicePointConnectionLeaseTimeOut(ServicePoint servicePoint, int milliseconds) =>
        servicePoint.ConnectionLeaseTimeout = milliseconds;

    private static void Write(ConsoleColor color, string line)
    {
        try { ColorConsole.WriteLine(color, line); }
        catch (Exception e) when (e is IOException or ObjectDisposedException) { }
    }
}
