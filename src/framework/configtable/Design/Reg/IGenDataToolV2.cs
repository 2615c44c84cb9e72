namespace KXFrameWork.XLS2XML;

/// <summary>Converts a project whose index file tells which reg file reads which workbook. Failures raise.</summary>
public interface IGenDataToolV2
{
    /// <param name="srcFolder">Has the workbooks in "excel", and the index in "valuebundle/INDEX.xml".</param>
    void Do(string regV2Path, string srcFolder, string xmlPath, bool force, bool ignoreNonExistXlsFile);
}
