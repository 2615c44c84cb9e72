namespace KXFrameWork.Interface.IOC;

/// <summary>What a program may miss when it makes tables of its sources.</summary>
public interface IGenDataArgs
{
    bool IgnoreNonExistXMLFile { get; }
    bool IgnoreNonExistXLSFile { get; }
    bool NoExcelColWarn { get; }
}
