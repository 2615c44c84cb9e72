using System.Diagnostics;
using System.Reflection;

namespace Preview;

/// <summary>Packs the content again whenever one of its files was saved, and tells when that worked.</summary>
internal sealed class ContentWatch : IDisposable
{
    private static readonly Dictionary<string, string?> project =
        typeof(ContentWatch).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().ToDictionary(data => data.Key, data => data.Value);

    private readonly FileSystemWatcher files = new(project["ContentFolder"]!) { IncludeSubdirectories = true };
    private readonly Timer timer;

    public ContentWatch(Action packed)
    {
        timer = new(_ =>
        {
            if (Pack())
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

    private static bool Pack()
    {
        using var build = Process.Start("dotnet", ["msbuild", "-nologo", "-v:m", "-t:PackContent", project["ProjectFile"]!, $"-p:Configuration={project["Configuration"]}"]);
        build.WaitForExit();
        return build.ExitCode == 0;
    }
}
