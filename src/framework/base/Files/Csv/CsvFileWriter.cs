using System.Text;

namespace MLib.Files;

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
