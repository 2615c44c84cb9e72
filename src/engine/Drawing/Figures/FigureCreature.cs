/*
 * Describes creatures as stored data and draws them from rigid parts. FigureBeast looks up the
 * parts once, when it is made; Sample then fills a pose from a clip and adds the hover, and Draw
 * reads that pose to place the whole body and swing each part by a sine of the pose's time. The
 * pen's matrix carries the placement from step to step.
 */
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
        /// <summary>
        /// Draw reads two numbers, x and y, and fails on a shorter array; the same holds for K.
        /// </summary>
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

/// <summary>Draws a <see cref="FigureCreature"/>.</summary>
internal sealed class FigureBeast(FigureData data, FigureCreature look) : FigureBody(data)
{
    /// <summary>
    /// Same order and length as look.Pieces, since Draw pairs the two by index.
    /// </summary>
    private readonly FigurePart?[] parts = [.. look.Pieces.Select(piece => data.Part(piece.Part))];

    public override float Scale => look.Scale;
    public override Color[] Colors { get; } = Paint.Mix(data.Skeleton.Palette, look.Colors);

    /// <summary>
    /// Asks by name alone, without regard to which creature this is.
    /// </summary>
    public override FigureClip? Clip(string name) => Data.CreatureClip(name);

    public override void Sample(FigureClip clip, float time, FigurePose into)
    {
        base.Sample(clip, time, into);
        // Set after the base call so that it has the last word over the clip. In "death" the
        // creature sinks: 1 at time 0, 0.5 at 0.25 and 0 from 0.5 on.
        into[Channel.Hover] = clip.Clip.Name == "death" ? MathF.Max(0, 1 - time * 2) : 1;
    }

    public override void Draw(FigurePen pen, FigurePose pose, bool stowsBlades)
    {
        pen.Begin(1);
        var hover = look.Hover * pose[Channel.Hover];
        // Only what floats bobs, by up to 2 either way; a creature on the ground stays still.
        if (hover > 0)
            hover -= MathF.Sin(pose.Time * 3) * 2;
        // Upward is negative for the pen, while the pose counts height above the ground as
        // positive.
        pen.Move(pose[Channel.X], -pose[Channel.Y] - hover);
        if (pose[Channel.Rot] != 0)
        {
            // Goes up to the middle, turns there and goes back along the turned axes, so the
            // middle stays in place while the rest turns around it.
            pen.Move(0, -look.Middle, pose[Channel.Rot]);
            pen.Move(0, look.Middle);
        }
        for (var i = 0; i < parts.Length; i++)
        {
            var piece = look.Pieces[i];
            // Phase is in radians and the result in degrees: a Swing of 10 with a pose's Swing of
            // 1 moves the part between -10 and 10 around its Rot.
            var swing = piece.Swing * pose[Channel.Swing] * MathF.Sin(pose.Time * piece.Speed * pose[Channel.Rate] + piece.Phase);
            var before = pen.Move(piece.At[0], piece.At[1], piece.Rot + swing, piece.K[0], piece.K[1]);
            pen.Part(parts[i]);
            // Puts the creature's own placement back; otherwise each part would hang on the one
            // before it.
            pen.Matrix = before;
        }
    }
}
