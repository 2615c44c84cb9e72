namespace KXFrameWork.Interface.IOC;

public interface IKXExcel : IDisposable
{
    IKXWorkbook Workbook { get; }

    void Save(string fileName);

    /// <summary>Where it came from.</summary>
    void Save();
}
