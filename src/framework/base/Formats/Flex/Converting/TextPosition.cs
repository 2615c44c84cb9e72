/*
 * Pairs a line with a column, and prints both alike in every culture.
 */
using System.Globalization;

namespace MLib.FlexBuffers;

/// <summary>Both count from 0.</summary>
public readonly record struct TextPosition(long Line, long Column)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"line: {Line} column: {Column}");
}
