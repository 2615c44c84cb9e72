/*
 * Leads from one sheet to its cells.
 */
namespace KXFrameWork.Interface.IOC;

public interface IKXWorkSheet
{
    IKXCells Cells { get; }
}
