namespace KXFrameWork.ConfigTable;

/// <summary>For those who only read XML files of rows.</summary>
public sealed class SimpleXMLBDLoaderContext(CTContext ctc, string xmlPath, string xmlObjPath) : IXMLBDLoaderContext
{
    public SimpleXMLBDLoaderContext(CTContext ctc) : this(ctc, "", "") { }

    public CTContext TheCTContext => ctc;
    public string XmlPath => xmlPath;
    public string XMLObjPath => xmlObjPath;
    public bool UseXMLObj => false;
    public bool NoThreadExtention => true;
}
