/*
 * Checks CSV reading against fixed texts and CSV writing by a round trip of random rows. Read runs
 * a text through CsvFileReader in memory and returns its rows for the two theories, while the
 * round trip goes through a real file in the temp folder. In the cell cases a single quote stands
 * for a double quote on both sides and is swapped just before use.
 */
using System.Text;
using MLib.Files;

namespace Base.Tests.Files;

public sealed class CsvTests : InTempFolder
{
    private static List<string[]> Read(string text, EmptyLineBehavior empty = EmptyLineBehavior.NoColumns)
    {
        using var reader = new CsvFileReader(new MemoryStream(Encoding.UTF8.GetBytes(text)), empty);
        // Five stale cells go in first, so a reader that didn't clear the list would leak "old"
        // into the rows. Each row is copied, as the next call refills the same list.
        var (rows, columns) = (new List<string[]>(), new List<string> { "old", "old", "old", "old", "old" });
        while (reader.ReadRow(columns))
            rows.Add([.. columns]);
        return rows;
    }

    [Theory]
    [InlineData("a,'x,y',z", "a|x,y|z")]
    [InlineData("a,'say ''hi''',b", "a|say 'hi'|b")]
    [InlineData("a,", "a|")]
    [InlineData("'ab'cd,e", "abcd|e")]
    [InlineData("a'b,c", "a'b|c")]
    [InlineData("'one\ntwo\n\n',x", "one\ntwo\n\n|x")]
    [InlineData("'never ends, really", "never ends, really")]
    [InlineData("'',''''", "|'")]
    public void Cells_can_hold_anything(string line, string cells)
    {
        Assert.Equal(cells.Replace("'", "\""), string.Join('|', Assert.Single(Read(line.Replace("'", "\"")))).Replace(Environment.NewLine, "\n"));
    }

    [Theory]
    [InlineData(EmptyLineBehavior.NoColumns, "1 0 1")]
    [InlineData(EmptyLineBehavior.EmptyColumn, "1 1 1")]
    [InlineData(EmptyLineBehavior.Ignore, "1 1")]
    [InlineData(EmptyLineBehavior.EndOfFile, "1")]
    public void Empty_lines_mean_what_the_reader_wants(EmptyLineBehavior empty, string cells)
    {
        // The middle line is empty: it gives a row of 0 cells, a row of 1, no row, or the end
        // before "b".
        Assert.Equal(cells, string.Join(' ', Read("a\n\nb\n", empty).Select(row => row.Length)));
    }

    [Fact]
    public void What_is_written_reads_back()
    {
        const string letters = "a,\"\n青 \t";
        var random = new Random(1);
        // The fixed seed repeats the same rows of 1 to 4 cells with 0 to 5 letters each.
        var rows = Enumerable.Range(0, 300).Select(_ => Enumerable.Range(0, random.Next(1, 5))
            .Select(_ => string.Concat(random.GetItems<char>(letters, random.Next(6)))).ToArray())
            .Where(row => row is not [""]).ToList();
        var file = Root.Sub("rows.csv");
        using (var writer = new CsvFileWriter(file))
            rows.ForEachG(row => writer.WriteRow(row));
        Assert.Equal([0xEF, 0xBB, 0xBF], file.ReadAllBytes()[..3]);

        using var reader = new CsvFileReader(file);
        var columns = new List<string>();
        foreach (var row in rows)
        {
            Assert.True(reader.ReadRow(columns));
            Assert.Equal(row, columns.Select(one => one.Replace(Environment.NewLine, "\n")));
        }
        Assert.False(reader.ReadRow(columns));
    }
}
