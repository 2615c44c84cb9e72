namespace KXFrameWork.XLS2XML;

/// <summary>Converts a project whose reg files name their workbooks. Failures raise; without a logger it uses its own.</summary>
public interface IConvertorHelperV1
{
    /// <summary>Reads the folders "reg" and "excel", or those in "data", and writes to "_KXTemp/Scripts".</summary>
    void Do(IKXLogger? logger, string projectFolder, bool force, ConvertOptions? options);

    void Do(IKXLogger? logger, string projectFolder, string xmlPath, bool force, ConvertOptions? options);
    void Do(IKXLogger? logger, string regPath, string excelPath, string xmlPath, bool force, ConvertOptions? options);
}
