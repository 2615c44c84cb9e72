namespace KXFrameWork.XLS2XML;

/// <summary>A sheet of a workbook: its cells, row by row. Rows without cells are left out.</summary>
public sealed record Worksheet(string Name, List<List<SheetCell>> Rows);
