namespace KXFrameWork.Interface.IOC;

public interface IXMLBDUpdater : IBeanDictWarmUpdater, IXMLFileList;
