namespace KXFrameWork.Interface.IOC;

/// <summary>What the program is started with, as far as tables go.</summary>
public interface ICTArgs
{
    /// <summary>For packed files.</summary>
    string? DesKey { get; }

    /// <summary>Whether there are several bundles of tables, each with a tag.</summary>
    bool ConfigTableV2Mode { get; }

    string? ConfigTableXMLDumpFile { get; }

    /// <summary>Tools may have this program make its tables anew.</summary>
    bool EnableBeanDictRPCService { get; }
}
