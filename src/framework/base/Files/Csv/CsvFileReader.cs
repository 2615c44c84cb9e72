using System.Text;

namespace MLib.Files;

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
