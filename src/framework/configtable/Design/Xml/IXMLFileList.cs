namespace KXFrameWork.Interface.IOC;

public interface IXMLFileList
{
    string[] XmlFiles { get; }

    /// <summary>Where the list comes from, for reports.</summary>
    string XmlFilesSource { get; }
}
