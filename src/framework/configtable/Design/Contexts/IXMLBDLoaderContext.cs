using KXFrameWork.ConfigTable;

namespace KXFrameWork.Interface.IOC;

/// <summary>What reading XML files of rows needs.</summary>
public interface IXMLBDLoaderContext : IFreeNewSingleton
{
    CTContext TheCTContext { get; }
    string XmlPath { get; }

    /// <summary>Keeps what was read from each file, for the next time.</summary>
    string XMLObjPath { get; }

    bool UseXMLObj { get; }
}
