/*
 * Goes through the text once, character by character, and builds an untyped vector of rows in a
 * FlexBuffer. EndCell adds the collected text to the open row, and EndRow ends the last cell and
 * then the row. Both share cell and row with the loop.
 */
using System.Text;

namespace MLib.FlexBuffers;

public static class CsvToFlexBufferConverter
{
    /// <summary>Builds a vector of rows, which are vectors of texts.</summary>
    public static byte[] Convert(string csv, char separator = ',')
    {
        var buffer = new FlexBuffer();
        var rows = buffer.StartVector();
        var (cell, quoted, row) = (new StringBuilder(), false, -1);
        for (var i = 0; i < csv.Length; i++)
        {
            // A row opens only when a character comes, so a line break at the end adds no empty
            // row.
            if (row < 0)
                row = buffer.StartVector();
            var (c, next) = (csv[i], i + 1 < csv.Length ? csv[i + 1] : '\0');
            // Two quotes inside quotes stand for one: "a""b" gives a"b.
            if (c == '"' && quoted && next == '"')
            {
                cell.Append(c);
                i++;
            }
            else if (c == '"')
                quoted = !quoted;
            else if (quoted)
                cell.Append(c);
            else if (c == separator)
                EndCell();
            else if (c == '\n')
                EndRow();
            else if (c == '\r' && next == '\n')
            {
                EndRow();
                i++;
            }
            else
                cell.Append(c);
        }
        if (row >= 0)
            EndRow();
        buffer.EndVector(rows, typed: false, fix: false);
        return buffer.Finish();

        void EndCell()
        {
            buffer.Add(cell.ToString());
            cell.Clear();
        }

        void EndRow()
        {
            EndCell();
            buffer.EndVector(row, typed: false, fix: false);
            row = -1;
        }
    }
}
