/*
 * Leads from a workbook to its sheets.
 */
namespace KXFrameWork.Interface.IOC;

public interface IKXWorkbook
{
    IKXWorkSheets Worksheets { get; }
}
