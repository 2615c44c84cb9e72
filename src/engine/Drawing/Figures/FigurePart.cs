using System.Text.Json.Serialization;

namespace Engine;

/// <summary>A rigid piece of a drawing, as it is stored: strokes from back to front.</summary>
internal sealed class FigurePart(FigurePart.Stroke[] strokes)
{
    /// <summary>How far a shape may miss its points, times the lines of a curve: a sixth of a pixel.</summary>
    private const float Unseen = 0.21f;

    private readonly (Stroke Stroke, Paints Paints)[] strokes =
        [.. strokes.Select(stroke => (stroke, new Paints(Paint.Of(stroke.Fill), Paint.Of(stroke.Fill2), Paint.Of(stroke.Ink))))];
    private readonly Dictionary<(int Steps, float Fine), Piece[]> pieces = [];

    /// <summary>Flat points and triangles of all that shows at this fineness; made once.</summary>
    public Piece[] Pieces(int steps, float fine)
    {
        lock (pieces)
        {
            if (!pieces.TryGetValue((steps, fine), out var known))
                pieces.Add((steps, fine), known = Make(steps, fine));
            return known;
        }
    }

    private Piece[] Make(int steps, float fine) =>
        [.. from part in strokes
            where part.Stroke.From <= fine
            from line in Outline.Read(part.Stroke.Path, steps)
            select new Piece(part.Stroke, part.Paints, line.IsClosed ? Outline.Thin(line.Points, Unseen / steps) : line.Points, line.IsClosed)];

    internal sealed record Stroke
    {
        [JsonPropertyName("d")] public required string Path { get; set; }
        public string? Fill { get; set; }
        public string? Fill2 { get; set; }
        public string? Ink { get; set; }
        [JsonPropertyName("w")] public float Width { get; set; } = 2;
        [JsonPropertyName("a")] public float Alpha { get; set; } = 1;
        public float Taper { get; set; } = 0.3f;
        /// <summary>The fineness from which on the part appears.</summary>
        [JsonPropertyName("f")] public float From { get; set; }
    }

    /// <summary>Numbers of <see cref="Paint"/>, below 0 for none.</summary>
    internal readonly record struct Paints(int Fill, int Fill2, int Ink);

    internal sealed class Piece(Stroke stroke, Paints paints, Vector2[] points, bool isClosed)
    {
        public readonly Vector2[] Points = points;
        public readonly bool IsClosed = isClosed;
        public readonly Paints Paints = paints;
        public readonly ushort[] Triangles = stroke.Fill is null || points.Length < 3 ? [] : Triangulation.Cut(points);
        public readonly float Width = stroke.Width, Taper = stroke.Taper;
        public readonly float Alpha = stroke.Alpha, InkAlpha = stroke.Fill is null ? stroke.Alpha : 1;
    }
}

/// <summary>The colours of figures have names, which each character mixes in its own way. Drawing uses their numbers.</summary>
internal static class Paint
{
    private static readonly Dictionary<string, int> numbers = [];

    public static readonly int
        Line = Of("line"), Fold = Of("fold"), Skin = Of("skin"), Skin2 = Of("skin2"), Hair = Of("hair"), HairHighlight = Of("hairHi"),
        Top = Of("top"), Top2 = Of("top2"), Robe = Of("robe"), Robe2 = Of("robe2"), RobeFar = Of("robeFar"), Cape = Of("cape"), Cape2 = Of("cape2"),
        Sleeve = Of("sleeve"), Sleeve2 = Of("sleeve2"), SleeveFar = Of("sleeveFar"), Bracer = Of("bracer"), BracerFar = Of("bracerFar"),
        Trousers = Of("trousers"), Trousers2 = Of("trousers2"), TrousersFar = Of("trousersFar"), BootFar = Of("bootFar"),
        Trim = Of("trim"), TrimFar = Of("trimFar"), Inner = Of("inner"), Belt = Of("belt"), Accent = Of("accent"), Accent2 = Of("accent2"),
        Wood = Of("wood"), String = Of("string");

    /// <summary>The number of a name or of a plain "#RRGGBB"; -1 for none.</summary>
    public static int Of(string? name)
    {
        if (name is null)
            return -1;
        lock (numbers)
        {
            if (!numbers.TryGetValue(name, out var number))
                numbers.Add(name, number = numbers.Count);
            return number;
        }
    }

    /// <summary>A colour for each number; the later list wins.</summary>
    public static Color[] Mix(params ReadOnlySpan<Dictionary<string, string>> lists)
    {
        lock (numbers)
        {
            var colors = new Color[numbers.Count];
            foreach (var (name, number) in numbers)
            {
                if (name.StartsWith('#'))
                    colors[number] = Color.Parse(name);
                foreach (var list in lists)
                {
                    if (list.TryGetValue(name, out var color))
                        colors[number] = Color.Parse(color);
                }
            }
            return colors;
        }
    }
}
