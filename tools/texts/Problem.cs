/*
 * Pairs a text with its place and sorts by file, line and column.
 */
namespace Texts;

/// <summary>Something that authors have to mend.</summary>
public sealed record Problem(Place Place, string Text) : IComparable<Problem>
{
    public int CompareTo(Problem? other)
    {
        if (other is null)
            return 1;
        var file = string.CompareOrdinal(Place.File, other.Place.File);
        return file != 0 ? file : (Place.Line, Place.Column).CompareTo((other.Place.Line, other.Place.Column));
    }

    public override string ToString() => $"{Place}: error CONTENT: {Text}";
}
