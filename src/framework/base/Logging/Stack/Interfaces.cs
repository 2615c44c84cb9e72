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

/// <summary>The configuration of the logging stack, for those who keep it up to date.</summary>
public interface IXmlLogConfigFileHelper
{
    /// <summary>The logging stack tells the console how it starts.</summary>
    bool EnableInnerLog { get; }

    /// <summary>Whoever reads or writes the file holds this lock.</summary>
    object ConfigFileRWSyncObj { get; }

    string DefaultXmlLogConfig { get; }
    string ConfigFile { get; }

    /// <summary>What the stack started with; null until then.</summary>
    string? CurrentConfigText { get; }

    /// <inheritdoc cref="XmlLogConfigFile.CurrentConfigSource"/>
    string? CurrentConfigSource { get; }

    string LogPath { get; }

    /// <summary>The program does without the stack.</summary>
    bool XmlLogDisabled { get; }

    /// <summary>Closes all files at once, for the end of the program.</summary>
    void ForceShutDown();
}
