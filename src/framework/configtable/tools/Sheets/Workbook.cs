namespace KXFrameWork.XLS2XML;

/// <summary>The sheets of a workbook, in the order of their tabs.</summary>
/// <param name="File">Its whole path.</param>
public sealed record Workbook(string File, List<Worksheet> Sheets);
