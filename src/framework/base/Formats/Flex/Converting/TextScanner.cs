/*
 * Reads a TextReader one character ahead for a parser: Peek shows the next character, Read takes
 * it and moves Position, and both throw when the text has ended. Assert reads what has to come,
 * and throws with the position if something else does.
 */
namespace MLib.FlexBuffers;

/// <summary>Reads characters one by one and knows where they stand.</summary>
public sealed class TextScanner(TextReader reader)
{
    /// <summary>
    /// What TextReader.Read returns at the end, which is why next is an int and not a char.
    /// </summary>
    private const int End = -1;

    private int next = reader.Read();

    public TextPosition Position { get; private set; }
    public bool CanRead => next != End;

    public char Peek() => CanRead ? (char)next : throw new Exception($"Incomplete message {Position}");

    /// <summary>Every kind of line break is a line feed.</summary>
    public char Read()
    {
        var c = Peek();
        next = reader.Read();
        // These two characters are one break, so Line goes up once.
        if (c == '\r' && next == '\n')
            next = reader.Read();
        if (c is not ('\r' or '\n'))
        {
            Position = Position with { Column = Position.Column + 1 };
            return c;
        }
        Position = new(Position.Line + 1, 0);
        return '\n';
    }

    public void SkipWhitespace()
    {
        while (char.IsWhiteSpace(Peek()))
            Read();
    }

    public void Assert(char character)
    {
        if (Peek() != character)
            throw new Exception($"Parser expected {character} at position {Position}");
        Read();
    }

    public void Assert(string text)
    {
        foreach (var c in text)
            Assert(c);
    }
}
