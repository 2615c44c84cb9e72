using System.Diagnostics;
using System.Reflection;

namespace Preview;

/// <summary>Packs the content again whenever one of its files was saved, and tells when that worked.</summary>
internal sealed class ContentWatch : IDisposable
{
    private readonly FileSystemWatcher files = new(Packing.ContentFolder) { IncludeSubdirectories = true };
    private readonly Timer timer;

    public ContentWatch(Action packed)
    {
        timer = new(_ =>
        {
            if (Packing.Run())
                packed();
        });
        // Editors write a file in several steps.
        FileSystemEventHandler changed = (_, _) => timer.Change(200, Timeout.Infinite);
        files.Changed += changed;
        files.Created += changed;
        files.Deleted += changed;
        files.Renamed += (_, _) => timer.Change(200, Timeout.Infinite);
        files.EnableRaisingEvents = true;
    }

    public void Dispose()
    {
        files.Dispose();
        timer.Dispose();
    }
}

/// <summary>Packs changed content as a build does, without looking at the code again.</summary>
internal static class Packing
{
    private static readonly Dictionary<string, string?> project =
        typeof(Packing).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().ToDictionary(data => data.Key, data => data.Value);

    public static string ContentFolder => project["ContentFolder"]!;

    /// <summary>False when the content has a mistake, which is on the screen then.</summary>
    public static bool Run()
    {
        var here = AppContext.BaseDirectory.TrimEnd('/', '\\');
        using var build = Process.Start("dotnet", [project["ContentBuild"]!, ContentFolder, here, Path.Combine(here, "StreamingAssets"), project["ContentState"]!]);
        build.WaitForExit();
        return build.ExitCode == 0;
    }
}
