namespace Engine;

/// <summary>Somebody of a <see cref="FigureData"/>, who can be drawn in any pose.</summary>
internal abstract class FigureBody(FigureData data)
{
    protected FigureData Data { get; } = data;

    public abstract float Scale { get; }

    /// <summary>What a drawing of it took last, by its fineness, which is 3 at most.</summary>
    public FigurePen.Size[] Sizes { get; } = [.. data.Usual];

    /// <summary>By number of <see cref="Paint"/>.</summary>
    public abstract Color[] Colors { get; }

    /// <summary>The motion that this one has for a common name; null when there is none.</summary>
    public abstract FigureClip? Clip(string name);

    /// <summary>How this one looks at a moment of a motion.</summary>
    public virtual void Sample(FigureClip clip, float time, FigurePose into) => clip.Sample(time, into);

    public abstract void Draw(FigurePen pen, FigurePose pose, bool stowsBlades);
}
