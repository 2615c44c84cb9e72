using System.Diagnostics;
using System.Reflection;

namespace Preview;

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
