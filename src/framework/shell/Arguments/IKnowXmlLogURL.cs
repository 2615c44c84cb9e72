namespace KXFrameWork.Interface.IOC;

public interface IKnowXmlLogURL
{
    /// <summary>Where the log configuration is downloaded from, in the order in which they are tried.</summary>
    IReadOnlyList<string>? XmlLogURLS { get; }
}
