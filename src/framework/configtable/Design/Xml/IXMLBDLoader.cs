namespace KXFrameWork.Interface.IOC;

public interface IXMLBDLoader : IBeanDictColdLoader, IXMLFileList;
