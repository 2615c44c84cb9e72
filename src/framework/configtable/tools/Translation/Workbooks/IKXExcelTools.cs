namespace KXFrameWork.Interface.IOC;

/// <summary>Opens workbooks to change them.</summary>
public interface IKXExcelTools
{
    IKXExcel Create();
    IKXExcel Load(string fileName);
}
