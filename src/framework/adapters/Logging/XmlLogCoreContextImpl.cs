using System.Reflection;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Asks the application, or does with the temp folder in a program that has none.</summary>
public sealed class XmlLogCoreContextImpl : IXmlLogCoreContext
{
    private static IKXApplication? Application => Solo<IKXApplication>.One;

    public Assembly[] ScanAssemblies => [typeof(XmlLogCoreContextImpl).Assembly];
    public bool IsEditor => Application?.IsEditor ?? PlatformAware.IsEditor;
    public string dataPath => Application?.DataPath ?? AppContext.BaseDirectory;
    public string XmlLogFolder => Application?.XmlLogFolder ?? PlatformAware.InTemp("Persistent").Sub("XmlLog");
    public int platform => Application?.Platform ?? (int?)PlatformAware.TargetPlatform ?? -1;
    public int AppRunCount => Application?.AppRunCount ?? 0;
}
