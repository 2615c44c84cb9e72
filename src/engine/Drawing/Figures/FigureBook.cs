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
