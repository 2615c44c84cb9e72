using System.Diagnostics;

namespace Corvane.ResourceManager;

/// <summary>
/// While a game has mods, a thread of its own looks whether it still makes frames, whether they lead anywhere, and how much memory it
/// takes. Nothing that a mod does keeps it from that. It ends a game that is stuck or full, and starts another one, which does without them.
/// </summary>
public static class ModsAtWork
{
    /// <summary>In seconds. The slowest machine makes a frame in less.</summary>
    private const double LongestFrame = 20;

    /// <summary>Of a processor, as long as a frame lasts. A game that works less waits, perhaps for its player.</summary>
    private const double LeastWork = 0.1;

    /// <summary>In seconds. The slowest machine comes to the title, or from there to the lobby, in less.</summary>
    private const double LongestLoading = 45;

    private const long MostMemory = 3L << 30;

    private static readonly TimeSpan pause = TimeSpan.FromSeconds(0.5);

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Mods");

    public static void Watch(World world)
    {
        new Thread(() => Look(world)) { IsBackground = true, Name = "Mods", Priority = ThreadPriority.AboveNormal }.Start();
    }

    private static void Look(World world)
    {
        var mostMemory = Math.Min(MostMemory, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / 2);
        var (frame, lasts, loads, worked) = (0, 0.0, 0.0, TimeSpan.Zero);
        while (lasts < LongestFrame && loads < LongestLoading && Environment.WorkingSet < mostMemory)
        {
            Thread.Sleep(pause);
            if (Debugger.IsAttached)
                continue;
            // What a machine slept, or was busy with others, doesn't count.
            var (now, work) = (world.Time.Frame, Environment.CpuUsage.TotalTime);
            lasts = now > frame ? 0 : work - worked > LeastWork * pause ? lasts + pause.TotalSeconds : lasts;
            loads = ModsAtStart.IsLoading ? loads + pause.TotalSeconds : 0;
            (frame, worked) = (now, work);
        }
        End(world, lasts < LongestFrame && loads < LongestLoading ? $"{Environment.WorkingSet >> 20} MB" : $"{Math.Max(lasts, loads):F0} s");
    }

    /// <summary>Only the system can end a process whose threads don't listen. Its mark stays, see <see cref="ModsAtStart"/>.</summary>
    private static void End(World world, string reason)
    {
        Mini.EatException(ModsAtStart.HeldUp);
        // Whoever is stuck may hold the log.
        var told = new Thread(() => logger.Error("MOD让游戏停住了[{0}]，重新开始，不加载MOD。", reason)) { IsBackground = true };
        told.Start();
        told.Join(pause);
        using var self = Process.GetCurrentProcess();
        try
        {
            if (world.App.IsQuitting)
                return;
            var program = Environment.ProcessPath!;
            var arguments = Environment.GetCommandLineArgs();
            // The first one is the game's library, which the program knows unless it is the runtime's own.
            Process.Start(program, Path.GetFileNameWithoutExtension(program) == "dotnet" ? arguments : arguments[1..])?.Dispose();
        }
        finally
        {
            self.Kill();
        }
    }
}
