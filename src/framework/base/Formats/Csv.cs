using System.Text;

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

/// <inheritdoc/>
/// <param name="stream">Closed with the reader.</param>
public sealed class CsvFileReader(Stream stream, EmptyLineBehavior emptyLineBehavior = EmptyLineBehavior.NoColumns)
    : CsvFileCommon, IDisposable
{
    private readonly StreamReader reader = new(stream);

    /// <summary>Null at the end of the file.</summary>
    private string? line;
    private int position;

    /// <summary>Others may write the file meanwhile.</summary>
    public CsvFileReader(string path, EmptyLineBehavior emptyLineBehavior = EmptyLineBehavior.NoColumns)
        : this(FileReadExts.OpenShared(path), emptyLineBehavior) { }

    /// <summary>Replaces what is in the list by the cells of the next row; false when there is none.</summary>
    public bool ReadRow(List<string> columns)
    {
        ArgumentNullException.ThrowIfNull(columns);
        do
            NextLine();
        while (line is "" && emptyLineBehavior == EmptyLineBehavior.Ignore);
        if (line is null || (line is "" && emptyLineBehavior == EmptyLineBehavior.EndOfFile))
            return false;
        columns.Clear();
        if (line is "" && emptyLineBehavior == EmptyLineBehavior.NoColumns)
            return true;
        columns.Add(ReadCell());
        while (position < line?.Length)
        {
            position++;
            columns.Add(ReadCell());
        }
        return true;
    }

    public void Dispose() => reader.Dispose();

    private void NextLine()
    {
        line = reader.ReadLine();
        position = 0;
    }

    private string ReadCell()
    {
        if (position == line!.Length || line[position] != Quote)
            return ReadPlain();
        var cell = new StringBuilder();
        do
        {
            position++;
            while (!line.AsSpan(position).Contains(Quote))
            {
                cell.Append(line, position, line.Length - position);
                NextLine();
                if (line is null)
                    return cell.ToString();
                cell.AppendLine();
            }
            // With a second quote behind it, the first one belongs to the text.
            var end = line.IndexOf(Quote, position) + 1;
            var doubled = end < line.Length && line[end] == Quote;
            cell.Append(line, position, end - position - (doubled ? 0 : 1));
            position = end;
        }
        while (position < line.Length && line[position] == Quote);
        return cell.Append(ReadPlain()).ToString();
    }

    /// <summary>Up to the next delimiter, whatever stands there.</summary>
    private string ReadPlain()
    {
        var start = position;
        var end = line!.IndexOf(Delimiter, start);
        position = end < 0 ? line.Length : end;
        return line[start..position];
    }
}

/// <inheritdoc/>
public sealed class CsvFileWriter : CsvFileCommon, IDisposable
{
    private readonly StreamWriter writer;

    /// <param name="stream">Closed with the writer.</param>
    public CsvFileWriter(Stream stream) => writer = new(stream);

    /// <summary>With a mark at the beginning, by which other programs know that it is UTF-8.</summary>
    public CsvFileWriter(string path) : this(path, Encoding.UTF8) { }

    public CsvFileWriter(string path, Encoding encoding) => writer = new(path, append: false, encoding);

    public void WriteRow(IEnumerable<string> columns)
    {
        ArgumentNullException.ThrowIfNull(columns);
        var first = true;
        foreach (var column in columns)
        {
            if (!first)
                writer.Write(Delimiter);
            first = false;
            WriteOneCell(column);
        }
        writer.WriteLine();
    }

    public void WriteRow(string column) => WriteRow([column]);

    public void WriteOneCell(string column) => writer.Write(
        column.AsSpan().ContainsAny([Delimiter, Quote, '\r', '\n'])
            ? $"{Quote}{column.Replace($"{Quote}", $"{Quote}{Quote}", StringComparison.Ordinal)}{Quote}"
            : column);

    public void Dispose() => writer.Dispose();
}

/// <summary>What an empty line in a file of rows means.</summary>
public enum EmptyLineBehavior
{
    /// <summary>A row without cells.</summary>
    NoColumns = 0,

    /// <summary>A row with one empty cell.</summary>
    EmptyColumn = 1,

    /// <summary>Nothing.</summary>
    Ignore = 2,

    EndOfFile = 3,
}
