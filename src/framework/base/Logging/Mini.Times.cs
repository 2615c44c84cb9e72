using System.Diagnostics;
using System.Globalization;

namespace MLib;

public static partial class Mini
{
    public static string NowShort => Now("HH:mm:ss.fff");
    public static string NowLong => Now("yyyy-MMdd HH:mm:ss.fff");
    public static string NowAsFileName => Now("yyyy_MMdd_HHmmss");

    /// <summary>The time since the process began, as a clock shows it: after a day it begins anew.</summary>
    public static string GNowShort => SharedG.Elapsed.ToString(@"hh\:mm\:ss\.fff", CultureInfo.InvariantCulture);

    public static string ProcessAge => SharedG.FromBoot;
    public static Stopwatch StartNewSW() => Stopwatch.StartNew();

    /// <summary>Writes who called, a line for each step. Never throws.</summary>
    public static void ShowFullStackTrace(bool warn)
    {
        var trace = new StackTrace(1, DebugFileInfo.Has);
        EatException(() =>
        {
            foreach (var line in trace.ToStringG().Split(['\r', '\n']))
                if (line.Visible())
                    InfoOrWarn(warn, line);
        });
    }

    /// <summary>Ends a console tool that a person started: returns its exit code after a key was pressed.</summary>
    public static int KeyAndExit()
    {
        Success("请按任意键退出");
        Console.ReadKey(intercept: true);
        KXLogManager.Flush();
        KXLogManager.ShutDown();
        Thread.Sleep(100);
        return 0;
    }

    private static string Now(string format) => DateTime.Now.ToString(format, CultureInfo.InvariantCulture);
}
