namespace KXFrameWork.Interface.IOC;

/// <summary>Opens workbooks to change them.</summary>
public interface IKXExcelTools
{
    IKXExcel Create();
    IKXExcel Load(string fileName);
}

public interface IKXExcel : IDisposable
{
    IKXWorkbook Workbook { get; }

    void Save(string fileName);

    /// <summary>Where it came from.</summary>
    void Save();
}

public interface IKXWorkbook
{
    IKXWorkSheets Worksheets { get; }
}

public interface IKXWorkSheets
{
    /// <param name="number">From 1.</param>
    IKXWorkSheet this[int number] { get; }

    IKXWorkSheet this[string name] { get; }

    IKXWorkSheet Add(string name);
}

public interface IKXWorkSheet
{
    IKXCells Cells { get; }
}

public interface IKXCells
{
    /// <summary>Both from 1.</summary>
    IKXRange this[int row, int column] { get; }
}

public interface IKXRange
{
    /// <summary>A text, a number, a truth or nothing.</summary>
    object? Value { get; set; }
}
