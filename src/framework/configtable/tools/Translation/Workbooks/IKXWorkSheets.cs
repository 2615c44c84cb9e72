/*
 * Finds the sheets of a workbook by number or name, and adds new ones.
 */
namespace KXFrameWork.Interface.IOC;

public interface IKXWorkSheets
{
    /// <param name="number">From 1.</param>
    IKXWorkSheet this[int number] { get; }

    IKXWorkSheet this[string name] { get; }

    IKXWorkSheet Add(string name);
}
