namespace KXFrameWork.XLS2XML;

/// <summary>Something about a reg file, or the workbook it tells of, is wrong.</summary>
public class BeanLoaderException(string regFile, string message, Exception? inner = null)
    : Exception(regFile + " : " + message, inner);
