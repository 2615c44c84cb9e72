namespace Engine;

/// <summary>A head with its face. It is drawn in a space of its own: 100 units from chin to crown, the origin in its middle.</summary>
internal sealed class FigureHead
{
    private const float Steps = 10;

    private readonly FigureData data;
    private readonly FigureCharacter.HeadLook look;
    private readonly FigurePart?[] behind, over;

    public FigureHead(FigureData data, FigureCharacter.HeadLook look)
    {
        (this.data, this.look) = (data, look);
        behind = [.. look.BackHair.Select(data.Part), data.Part("face", look.Face), .. look.Hair.Select(hair => data.Part(hair, "shade")), .. look.Marks.Select(data.Part)];
        over = [look.Beard is null ? null : data.Part("beard", look.Beard), look.Mask is null ? null : data.Part("mask", look.Mask), .. look.Hair.Select(data.Part)];
    }

    public void Draw(FigurePen pen, FigurePose pose, Vector2 middle, float size, float line)
    {
        var before = (pen.Matrix, pen.Line);
        pen.Move(middle.x, middle.y, pose[Channel.Head], size);
        pen.Line = line * size * 1.15f;
        foreach (var part in behind)
            pen.Part(part, Steps);
        if (look.Mask is null || look.MaskOver)
        {
            var (eyes, brows, mouth) = pose.Face switch
            {
                "shout" => (look.Eyes, "angry", "shout"),
                "hurt" => ("shut", "hurt", "hurt"),
                "smile" => ("smile", look.Brows, "smile"),
                "closed" => ("closed", look.Brows, look.Mouth),
                "dead" => ("closed", "hurt", "flat"),
                _ => (look.Eyes, look.Brows, look.Mouth),
            };
            // Nothing of the face reaches the border of the figure.
            var rim = pen.RimWidth;
            pen.RimWidth = 0;
            pen.Part(data.Part("eyes", eyes), Steps);
            pen.Part(data.Part("brows", brows), Steps);
            pen.Part(data.Part("nose", look.Nose), Steps);
            pen.Part(data.Part("mouth", pose.Mouth == "rest" ? mouth : pose.Mouth), Steps);
            pen.RimWidth = rim;
        }
        foreach (var part in over)
            pen.Part(part, Steps);
        (pen.Matrix, pen.Line) = before;
    }
}
