/*
 * Turns YAML text into a tree of TextValue in which scalars stay text and each value keeps its
 * place. Read steps the parser past the start of the stream and the document, then a Reader
 * descends from the root. The parser only moves forward, so each step has to consume exactly the
 * events of its own value. Wrong encoding and broken YAML end as an entry in the problems and a
 * null, and the Reader reports its own complaints by the same YamlException as the parser.
 */
using System.Text;
using YamlDotNet.Core;
using YamlDotNet.Core.Events;

namespace Texts;

/// <summary>Reads YAML as it stands, with the place of everything: what a value means depends on the member it is for.</summary>
public static class TextFile
{
    /// <summary>Of lists and maps within each other. Whoever reads the values calls himself for each.</summary>
    private const int Deepest = 200;

    /// <summary>
    /// Bad bytes must throw, because Open knows a wrong encoding by that exception; the usual UTF-8
    /// decoder would quietly put replacement characters in their place.
    /// </summary>
    private static readonly UTF8Encoding strict = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

    /// <inheritdoc cref="Read(string, string, Problems)"/>
    public static TextValue? Read(string file, Problems problems) => Open(file, problems) is { } text ? Read(file, text, problems) : null;

    /// <summary>Null when the file isn't written in UTF-8.</summary>
    public static string? Open(string file, Problems problems)
    {
        try
        {
            // Only wrong bytes are handled here: a file that is missing or locked throws to the
            // caller.
            return File.ReadAllText(file, strict);
        }
        catch (DecoderFallbackException)
        {
            problems.Add(new(file), "this is no text in UTF-8: save it with that encoding");
            return null;
        }
    }

    /// <summary>Null when the file is no YAML; an empty file is an empty map.</summary>
    public static TextValue? Read(string file, string text, Problems problems)
    {
        var parser = new Parser(new StringReader(text));
        try
        {
            parser.Consume<StreamStart>();
            // Text that is empty or holds only comments has a stream but no document.
            if (!parser.TryConsume<DocumentStart>(out _))
                return new TextMap(new(file), []);
            var value = new Reader(file, parser).Value();
            parser.Consume<DocumentEnd>();
            // The first document is still returned, so a caller that needs to know of the second
            // has to look at the problems.
            if (parser.TryConsume<DocumentStart>(out var next))
                problems.Add(new(file, (int)next.Start.Line, (int)next.Start.Column), "a second text begins here, which nobody would read");
            return value;
        }
        catch (YamlException e)
        {
            // An empty mark means the exception has no place of its own, so the text is searched
            // for the tab instead.
            var place = e.Start.Equals(Mark.Empty) ? FirstTab(file, text) : new(file, (int)e.Start.Line, (int)e.Start.Column);
            problems.Add(place, e.InnerException?.Message ?? e.Message);
            return null;
        }
        catch (InvalidOperationException)
        {
            // The parser gives up this way on text that breaks off within brackets.
            var end = parser.Current?.End ?? Mark.Empty;
            problems.Add(new(file, (int)end.Line, (int)end.Column), "what begins here doesn't end");
            return null;
        }
    }

    /// <summary>The parser tells of a line that begins with a tab, but not which it is.</summary>
    private static Place FirstTab(string file, string text)
    {
        var lines = text.Split('\n');
        var line = Array.FindIndex(lines, static one => one.TrimStart(' ') is ['\t', ..]);
        return line < 0 ? new(file) : new(file, line + 1, lines[line].IndexOf('\t', StringComparison.Ordinal) + 1);
    }

    private sealed class Reader(string file, Parser parser)
    {
        /// <summary>
        /// Filled once a value is complete, so an alias within the value it names finds nothing and
        /// is reported. An anchor used again replaces the earlier one. Aliases share the marked
        /// object, and with it the place where that was written.
        /// </summary>
        private readonly Dictionary<AnchorName, TextValue> anchors = [];
        private int depth;

        public TextValue Value()
        {
            if (parser.TryConsume<AnchorAlias>(out var alias))
                return anchors.GetValueOrDefault(alias.Value) ?? throw new YamlException(alias.Start, alias.End, $"Nothing is marked &{alias.Value}");
            // The attempt to read an alias has already loaded this event. It has to be kept before
            // anything is consumed, since its place and anchor are needed afterwards.
            var start = (NodeEvent)parser.Current!;
            var place = PlaceOf(start);
            // Checked before going deeper, because a stack overflow couldn't be caught as this
            // exception is.
            if (++depth > Deepest)
                throw new YamlException(start.Start, start.End, $"More than {Deepest} lists and maps lie within each other here");
            TextValue value;
            if (parser.TryConsume<Scalar>(out var scalar))
            {
                value = Text(scalar);
            }
            else if (parser.TryConsume<SequenceStart>(out _))
            {
                var items = new List<TextValue>();
                while (!parser.TryConsume<SequenceEnd>(out _))
                    items.Add(Value());
                value = new TextList(place, items);
            }
            else
            {
                parser.Consume<MappingStart>();
                value = Map(place);
            }
            if (!start.Anchor.IsEmpty)
                anchors[start.Anchor] = value;
            depth--;
            return value;
        }

        /// <summary>
        /// The list keeps the order of the file, and the set only finds repeated names. A key that
        /// is itself a list, a map or an alias makes Consume throw.
        /// </summary>
        private TextMap Map(Place place)
        {
            var items = new List<KeyValuePair<TextScalar, TextValue>>();
            var names = new HashSet<string>();
            while (!parser.TryConsume<MappingEnd>(out _))
            {
                var key = parser.Consume<Scalar>();
                if (!names.Add(key.Value))
                    throw new YamlException(key.Start, key.End, $"{key.Value} stands here twice");
                items.Add(new(Text(key), Value()));
            }
            return new(place, items);
        }

        /// <summary>
        /// Folded and literal text count as quoted too, so neither is taken for a null. Only
        /// literal text is a block, because folding joins lines and they would no longer match
        /// those in the file.
        /// </summary>
        private TextScalar Text(Scalar scalar) => new(PlaceOf(scalar), scalar.Value, scalar.Style != ScalarStyle.Plain, scalar.Style == ScalarStyle.Literal);

        private Place PlaceOf(ParsingEvent at) => new(file, (int)at.Start.Line, (int)at.Start.Column);
    }
}
