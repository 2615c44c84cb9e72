using System.Globalization;
using MLib.Files;

namespace KXFrameWork.XLS2XML;

/// <summary>Workbooks as tables of texts.</summary>
public static class ExcelTool
{
    /// <summary>Reads a workbook, even while an editor has it open.</summary>
    public static Workbook LoadWorkbook(string fileLong) => WorkbookReader.Read(fileLong);

    /// <summary>Sheets that the options skip are left out, and those without columns.</summary>
    /// <exception cref="InvalidDataException">Names the workbook that can't be read.</exception>
    public static SheetTableSet LoadDataFromExcel(ConvertOptions options, string rootPath, string filePath, Action<string>? warning)
    {
        try
        {
            var set = new SheetTableSet();
            foreach (var (index, sheet) in LoadWorkbook(rootPath.StandardSub(filePath)).Sheets.Index())
            {
                if (options.SkipSheet(sheet.Name) || LoadDataTable(index == 0 ? "main" : sheet.Name, sheet, Placed) is not { } table)
                    continue;
                table.Workbook = filePath;
                set.Add(table);

                void Placed(string text) => warning?.Invoke($"{text} {filePath} 表[{sheet.Name}]");
            }
            return set;
        }
        catch (Exception e)
        {
            throw new InvalidDataException($"不能读取工作簿 [{filePath}]：{e.Message}", e);
        }
    }

    /// <summary>Null when the sheet's first row has no names of columns.</summary>
    public static SheetTable? LoadDataTable(string tableName, Worksheet sheet, Action<string>? warning)
    {
        if (sheet.Rows is not [[{ Row: 0 }, ..] header, .. var rows])
            return null;
        var table = new SheetTable(tableName, sheet.Name);
        foreach (var cell in header.Where(HasValue))
            table.AddColumn(CellValue(cell, warning), cell.Column);
        if (table.Columns.Count == 0)
        {
            warning?.Invoke("第一行没有有效数据" + tableName);
            return null;
        }
        foreach (var row in rows)
        {
            var texts = new string?[table.Columns.Count];
            foreach (var cell in row.Where(HasValue))
                if (table.TryFindPlace(cell.Column, out var column))
                    texts[column] = CellValue(cell, warning);
            if (texts.Any(static text => text is not null))
                table.Rows.Add(new(table, row[0].Row, texts));
        }
        return table;
    }

    public static bool HasValue(SheetCell? cell) => cell is not null && cell.Display.Visible();

    /// <summary>A formula that failed has no value, which the warning tells.</summary>
    public static string CellValue(SheetCell cell, Action<string>? warning)
    {
        if (cell.Text is { } text)
            return text;
        if (cell.Number is { } number)
            return NumberText(number);
        if (cell.Error is null)
            return cell.Display;
        warning?.Invoke($"Excel数据错误：[{cell.Row},{cell.Column}]");
        return "";
    }

    /// <summary>Looks at each cell, in order, with its row and column from 0.</summary>
    public static void PrintCells(Worksheet sheet, Action<int, int, string> displayCell)
    {
        foreach (var cell in sheet.Rows.SelectMany(static row => row))
            displayCell(cell.Row, cell.Column, cell.Display);
    }

    /// <summary>With the fifteen digits that editors show, so that 0.1 + 0.2 is 0.3.</summary>
    private static string NumberText(double number) => Math.Abs(number) is 0 or (> 1e-12 and < 1e15)
        ? ((decimal)number).ToString(CultureInfo.InvariantCulture)
        : number.ToString("R", CultureInfo.InvariantCulture);
}
