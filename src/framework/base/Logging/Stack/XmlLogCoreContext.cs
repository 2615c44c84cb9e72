namespace KXFrameWork.Common;

public static class XmlLogCoreContext
{
    /// <summary>Fails until the logging stack has been bound.</summary>
    public static IXmlLogCoreContext TheOne => The<IXmlLogCoreContext>.One;
}
