namespace Engine;

/// <summary>An animal, a machine or a thing on the field, as it is stored: rigid parts that swing around their joints.</summary>
internal sealed record FigureCreature
{
    public string Name { get; set; } = "";
    public float Scale { get; set; } = 1;

    /// <summary>The height around which it turns.</summary>
    public float Middle { get; set; }

    /// <summary>How high it floats.</summary>
    public float Hover { get; set; }
    public Piece[] Pieces { get; set; } = [];
    public Dictionary<string, string> Colors { get; set; } = [];

    internal sealed record Piece
    {
        public required string Part { get; set; }
        public required float[] At { get; set; }
        public float Rot { get; set; }
        public float Swing { get; set; }
        public float Speed { get; set; } = 5;
        public float Phase { get; set; }
        /// <summary>The part's breadth and height; below 0 it is mirrored.</summary>
        public float[] K { get; set; } = [1, 1];
    }

    internal sealed record File(Dictionary<string, FigureClip.Stored> Clips, Dictionary<string, FigureCreature> List);
}
