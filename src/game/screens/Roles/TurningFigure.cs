namespace QinglanValley;

/// <summary>A hero on the page, drawn on paper: dragging turns him around, and he shows his other side.</summary>
public sealed class TurningFigure : Component
{
    private const float DegreesPerPixel = -0.2f;

    /// <summary>How soon he is seen in his full width again: 1 is true foreshortening, in which he would be thin most of the time.</summary>
    private const float Thinness = 0.35f;

    public FigureImage m_Figure = null!;

    /// <summary>What is painted around him in his own colour.</summary>
    public Graphic[] m_Accents = [];

    /// <summary>The colour by which one knows him.</summary>
    public Color Accent => m_Figure.Drawing?.Accent ?? Color.Gray;

    /// <summary>Degrees about his vertical axis.</summary>
    [NotAuthored]
    public float Turn
    {
        get;
        set
        {
            field = value;
            var across = MathF.Cos(value * MathF.PI / 180);
            m_Figure.Transform.LocalScale = new(MathF.CopySign(MathF.Pow(MathF.Abs(across), Thinness), across), 1, 1);
        }
    }

    /// <param name="model">The template of a model. One without a figure leaves what is shown.</param>
    public void Show(SceneObject? model)
    {
        if (model?.GetBelow<Figure>(includeInactive: true) is not { Character: { Length: > 0 } character })
            return;
        m_Figure.Character = character;
        Turn = 0;
        foreach (var accent in m_Accents)
            accent.Color = Accent.WithAlpha(accent.Color.a);
    }

    /// <summary>Drags that begin in this zone turn him, and nothing else any more.</summary>
    public void TurnIn(SceneObject zone)
    {
        var trigger = zone.GetOrAdd<EventTrigger>();
        trigger.Clear();
        trigger.On(PointerEventKind.BeginDrag, Follow);
        trigger.On(PointerEventKind.Drag, Follow);

        void Follow(PointerEvent e) => Turn += e.Delta.x * DegreesPerPixel;
    }
}

/// <summary>An area in which dragging turns the camera around the role that it looks at.</summary>
public sealed class CameraRotate : Component, IDragHandler
{
    private const float DegreesPerPixel = 0.2f;

    /// <summary>The scene's camera for roles, once <see cref="Init"/> has found it.</summary>
    [NotAuthored]
    public VirtualCamera? Camera { get; private set; }

    /// <summary>Before that, dragging does nothing.</summary>
    public void Init() => Camera = World.Scenes.Find("RoleCamera")?.Get<VirtualCamera>();

    void IDragHandler.OnDrag(PointerEvent e)
    {
        if (Camera.Alive() is { } camera)
            camera.Heading += e.Delta.x * DegreesPerPixel;
    }
}
