using System.Globalization;

namespace Engine;

/// <summary>
/// A text that somebody is writing: where the caret stands, what is selected, and what an input method is still composing.
/// Caret and selection never stand inside a character that is made of several.
/// </summary>
internal sealed class TextEntry
{
    private int anchor;

    public string Text { get; private set; } = "";
    public int Caret { get; private set; }
    public string Composing { get; private set; } = "";

    public int Start => Math.Min(Caret, anchor);
    public int End => Math.Max(Caret, anchor);
    public string Selected => Text[Start..End];

    /// <summary>What is to be seen: the text with what is being composed at the caret.</summary>
    public string Shown => Text.Insert(Caret, Composing);

    public void Set(string text)
    {
        (Text, Composing) = (text, "");
        Caret = anchor = text.Length;
    }

    public void MoveTo(int place, bool select)
    {
        Caret = Boundary(Math.Clamp(place, 0, Text.Length));
        if (!select)
            anchor = Caret;
    }

    public void SelectAll() => (anchor, Caret) = (0, Text.Length);

    public void Compose(string text)
    {
        if (text.Length > 0)
            Replace("", int.MaxValue);
        Composing = text;
    }

    /// <summary>Puts text in the place of what is selected, as much as <paramref name="longest"/> leaves room for.</summary>
    public void Replace(string with, int longest)
    {
        var room = longest - (Text.Length - (End - Start));
        if (with.Length > room)
            with = with[..Boundary(with, Math.Max(0, room))];
        var at = Start;
        Text = string.Concat(Text.AsSpan(0, at), with, Text.AsSpan(End));
        Caret = anchor = at + with.Length;
        Composing = "";
    }

    /// <summary>Takes away what is selected, or else the character before or after the caret.</summary>
    public void Erase(bool before)
    {
        if (Start == End)
            MoveTo(before ? Before(Caret) : After(Caret), select: true);
        Replace("", int.MaxValue);
    }

    public int After(int place) => place < Text.Length ? place + StringInfo.GetNextTextElementLength(Text, place) : place;

    public int Before(int place) => place > 0 ? Boundary(place - 1) : 0;

    private int Boundary(int place) => Boundary(Text, place);

    /// <summary>The last place up to this one that lies between two characters.</summary>
    private static int Boundary(string text, int place)
    {
        var at = 0;
        while (at < place)
        {
            var next = at + StringInfo.GetNextTextElementLength(text, at);
            if (next > place)
                break;
            at = next;
        }
        return at;
    }
}
