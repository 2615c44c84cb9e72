namespace MLib.Files;

/// <summary>
/// Rows of cells, a line each. A cell that holds a special character stands in quotes, where a quote is doubled and lines may
/// end.
/// </summary>
public abstract class CsvFileCommon
{
    public char Delimiter { get; set; } = ',';
    public char Quote { get; set; } = '"';
}
