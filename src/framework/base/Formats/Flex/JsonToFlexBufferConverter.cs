using System.Globalization;
using System.Text;

namespace MLib.FlexBuffers;

/// <summary>Builds a buffer from the first JSON value of a text, while reading it.</summary>
public sealed class JsonToFlexBufferConverter
{
    private const int MaxDepth = 512;

    private readonly TextScanner scanner;
    private readonly FlexBuffer buffer;
    private int depth;

    private JsonToFlexBufferConverter(TextReader reader, FlexBuffer.Options options) =>
        (scanner, buffer) = (new(reader), new(options: options));

    public static byte[] Convert(TextReader reader, FlexBuffer.Options options = FlexBuffer.ShareAll)
    {
        ArgumentNullException.ThrowIfNull(reader);
        var converter = new JsonToFlexBufferConverter(reader, options);
        converter.ReadValue();
        return converter.buffer.Finish();
    }

    public static byte[] Convert(string source, FlexBuffer.Options options = FlexBuffer.ShareAll)
    {
        ArgumentNullException.ThrowIfNull(source);
        return Convert(new StringReader(source), options);
    }

    public static byte[] ConvertFile(string path, FlexBuffer.Options options = FlexBuffer.ShareAll)
    {
        ArgumentNullException.ThrowIfNull(path);
        using var reader = new StreamReader(path);
        return Convert(reader, options);
    }

    private void ReadValue()
    {
        scanner.SkipWhitespace();
        switch (scanner.Peek())
        {
            case '-' or (>= '0' and <= '9'):
                ReadNumber();
                break;
            case '"':
                buffer.Add(ReadText());
                break;
            case '[':
                ReadArray();
                break;
            case '{':
                ReadObject();
                break;
            case 't':
                scanner.Assert("true");
                buffer.Add(true);
                break;
            case 'f':
                scanner.Assert("false");
                buffer.Add(false);
                break;
            case 'n':
                scanner.Assert("null");
                buffer.AddNull();
                break;
            default:
                throw Unexpected();
        }
    }

    private void ReadObject()
    {
        var start = buffer.StartVector();
        ReadElements('{', '}', () =>
        {
            scanner.SkipWhitespace();
            buffer.AddKey(ReadText());
            scanner.SkipWhitespace();
            scanner.Assert(':');
            ReadValue();
        });
        buffer.SortAndEndMap(start);
    }

    private void ReadArray()
    {
        var start = buffer.StartVector();
        ReadElements('[', ']', ReadValue);
        buffer.EndVector(start, typed: false, fix: false);
    }

    private void ReadElements(char open, char close, Action readElement)
    {
        if (++depth > MaxDepth)
            throw Unexpected();
        scanner.Assert(open);
        scanner.SkipWhitespace();
        if (scanner.Peek() == close)
            scanner.Read();
        else
            do
            {
                readElement();
                scanner.SkipWhitespace();
            }
            while (HasNext(close));
        depth--;
    }

    private bool HasNext(char close)
    {
        var position = scanner.Position;
        var c = scanner.Read();
        return c == ',' || (c == close ? false : throw new Exception($"Unexpected character {c} at position {position}"));
    }

    private void ReadNumber()
    {
        var text = new StringBuilder();
        Take('-');
        if (!Take('0'))
            TakeDigits();
        var whole = true;
        if (Take('.'))
        {
            whole = false;
            TakeDigits();
        }
        if (Take('e') || Take('E'))
        {
            whole = false;
            _ = Take('+') || Take('-');
            TakeDigits();
        }
        if (whole)
            buffer.Add(long.Parse(text.ToString(), CultureInfo.InvariantCulture));
        else
            buffer.Add(double.Parse(text.ToString(), CultureInfo.InvariantCulture));

        bool Take(char c)
        {
            if (!scanner.CanRead || scanner.Peek() != c)
                return false;
            text.Append(scanner.Read());
            return true;
        }

        void TakeDigits()
        {
            while (scanner.CanRead && char.IsAsciiDigit(scanner.Peek()))
                text.Append(scanner.Read());
        }
    }

    private string ReadText()
    {
        var text = new StringBuilder();
        scanner.Assert('"');
        while (scanner.Peek() != '"')
        {
            if (char.IsControl(scanner.Peek()))
                throw Unexpected();
            var c = scanner.Read();
            text.Append(c == '\\' ? ReadEscaped() : c);
        }
        scanner.Read();
        return text.ToString();
    }

    private char ReadEscaped()
    {
        var c = char.ToLowerInvariant(scanner.Peek()) switch
        {
            '"' => '"',
            '\\' => '\\',
            '/' => '/',
            'b' => '\b',
            'f' => '\f',
            'n' => '\n',
            'r' => '\r',
            't' => '\t',
            'u' => 'u',
            _ => throw Unexpected(),
        };
        scanner.Read();
        return c == 'u' ? ReadCode() : c;
    }

    private char ReadCode()
    {
        var code = 0;
        for (var i = 0; i < 4; i++)
        {
            if (!char.IsAsciiHexDigit(scanner.Peek()))
                throw Unexpected();
            code = code * 16 + scanner.Read().HexToInt();
        }
        return (char)code;
    }

    private Exception Unexpected() => new($"Unexpected character {scanner.Position}");
}

/// <summary>Reads characters one by one and knows where they stand.</summary>
public sealed class TextScanner(TextReader reader)
{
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

/// <summary>Both count from 0.</summary>
public readonly record struct TextPosition(long Line, long Column)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"line: {Line} column: {Column}");
}
