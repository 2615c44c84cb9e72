/*
 * Plain data about a process, which KCPDBInfo carries as its App; sizes, times and load are
 * ready-made text.
 */
namespace KXFrameWork.Basalt.Support;

/// <summary>A running program.</summary>
public sealed class BasicAppInfo
{
    public string? ExePath { get; set; }
    public string? ExeBuildTime { get; set; }
    public string? Birthday { get; set; }
    public string? Age { get; set; }
    public string? CpuUsage { get; set; }
    public string? CpuInfo { get; set; }
    public string? XmlLog { get; set; }
    public string? WorkingSet64 { get; set; }
    public string? VerboseMemory { get; set; }
    /// <summary>
    /// Follows from ExePath and is null with it: "/srv/node.dll" gives "node".
    /// </summary>
    public string? ExeName => Path.GetFileNameWithoutExtension(ExePath);
}
