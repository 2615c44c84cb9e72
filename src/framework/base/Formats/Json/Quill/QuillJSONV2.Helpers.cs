using System.Collections;

namespace MLib;

// For those who build on this version.
public static partial class QuillJSONV2
{
    /// <summary>Appends a dictionary or a list; false for anything else.</summary>
    public static bool serializeObjectOrArray(object? objectOrArray, System.Text.StringBuilder builder, bool sort = false)
    {
        if (objectOrArray is not (IDictionary or IList))
            return false;
        builder.Append(jsonEncode(objectOrArray, sort));
        return true;
    }

    /// <summary>Sorts a list of numbers or strings, and leaves all others as they are.</summary>
    public static void sortArrayList(IList list) => QuillWriter.SortItems(list);

    /// <summary>Whether it is a character of ASCII that can be seen, or a blank.</summary>
    public static bool IsPrintable(int character) => character is >= ' ' and <= '~';
}
