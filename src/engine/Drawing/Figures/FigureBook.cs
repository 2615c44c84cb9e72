namespace Engine;

/// <summary>All persons and creatures, with their drawings and motions.</summary>
public sealed class FigureBook : Asset
{
    private readonly Lazy<FigureData> data;
    private bool isReadAhead;

    public FigureBook() => data = new(() =>
    {
        var read = new FigureData(this);
        if (isReadAhead)
            read.Practise();
        return read;
    });

    /// <summary>Serves every figure that names no other.</summary>
    public static FigureBook? Default { get; set; }

    /// <summary>Bones, the pose at rest, common colours.</summary>
    public TextAsset Skeleton { get; set; } = null!;

    /// <summary>Pieces drawn by lines and curves.</summary>
    public TextAsset Parts { get; set; } = null!;

    public TextAsset Characters { get; set; } = null!;
    public TextAsset Clips { get; set; } = null!;
    public TextAsset Creatures { get; set; } = null!;

    /// <summary>Everybody's key.</summary>
    public IEnumerable<string> Names => Data.Names;

    /// <summary>Read when it is first needed.</summary>
    internal FigureData Data => data.Value;

    /// <summary>Gives up what people were drawn with whom nobody sees any more.</summary>
    internal void Release()
    {
        if (data.IsValueCreated)
            Data.Pens.Clear();
    }

    /// <summary>Lets another thread read it for those who will need it soon. They are told what is wrong with it.</summary>
    public void ReadAhead()
    {
        isReadAhead = true;
        Task.Run(() => data.Value);
    }
}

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
