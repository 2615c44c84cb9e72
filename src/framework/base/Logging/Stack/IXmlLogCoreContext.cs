using System.Reflection;

namespace KXFrameWork.Interface.IOC;

/// <summary>What the logging stack has to know of the program.</summary>
public interface IXmlLogCoreContext
{
    /// <summary>Modules with targets and layout renderers of their own.</summary>
    Assembly[] ScanAssemblies { get; }

    bool IsEditor { get; }
    string dataPath { get; }

    /// <summary>Where the log files and the log configuration are.</summary>
    string XmlLogFolder { get; }

    int platform { get; }
    int AppRunCount { get; }
}
