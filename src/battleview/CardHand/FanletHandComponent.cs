namespace Tools.UI.Card;

/// <summary>A card on the screen: its parts, what it does, and how it moves.</summary>
public sealed class FanletHandComponent : Component
{
    private List<Drawable> parts = [];
    private FanletHandFsm fsm = null!;

    public FanletParameters cardConfigsParameters = null!;

    /// <summary>The card's picture.</summary>
    public SpriteRenderer Cover = null!;

    /// <summary>The card's own size, whatever lies on it.</summary>
    public SpriteRenderer MyRenderer = null!;

    public UiMouseInputProvider MyInput = null!;

    [NotAuthored] public Action? OnDisableCallback { get; set; }
    [NotAuthored] public Action? OnEnableCallback { get; set; }
    [NotAuthored] public Action? OnSelectCallback { get; set; }
    [NotAuthored] public Action? OnDragSelectCallback { get; set; }
    [NotAuthored] public Action? OnUnselectCallback { get; set; }
    [NotAuthored] public Action? OnDrawCallback { get; set; }
    [NotAuthored] public Action? OnDiscardCallback { get; set; }

    public UiMotionMovementCard Movement { get; private set; } = null!;
    public UiMotionRotationCard Rotation { get; private set; } = null!;
    public UiMotionScaleCard Scale { get; private set; } = null!;

    /// <summary>The one that it lies in.</summary>
    [NotAuthored] public FanletHand? Hand { get; set; }

    /// <summary>Sees the cards.</summary>
    public Camera? MainCamera => Scenes.First<FanletCamera>()?.uiCamera;

    public bool IsSelecting => fsm.IsCurrent<FanletSelect>();
    public bool IsDragSelecting => fsm.IsCurrent<FanletDragSelect>();
    public bool IsHovering => fsm.IsCurrent<FanletHover>();
    public bool IsDisabled => fsm.IsCurrent<FanletDisable>();

    /// <summary>Out of the fan: the hand leaves its place free and doesn't move it.</summary>
    public bool IsLifted => fsm.Current is LiftedCardState;

    /// <summary>Its scale at rest.</summary>
    internal Vector3 Size { get; private set; }

    /// <summary>1 at the lower half of the screen, -1 at the upper one.</summary>
    internal int NearerEdge => MainCamera is { } camera ? Transform.CloserEdge(camera, World.Screen.Width, World.Screen.Height) : 1;

    internal bool TakesPointer { set => Get<Collider>()?.Enabled = value; }

    public void Disable() => Do(fsm.Disable, OnDisableCallback);
    public void Enable() => Do(fsm.Enable, OnEnableCallback);
    public void Unselect() => Do(fsm.Enable, OnUnselectCallback);
    public void Draw() => Do(fsm.Draw, OnDrawCallback);
    public void Discard() => Do(fsm.Discard, OnDiscardCallback);
    public void Hover() => fsm.Hover();

    /// <summary>Nothing else can be chosen meanwhile.</summary>
    public void Select()
    {
        Hand?.SelectCard(this);
        Do(fsm.Select, OnSelectCallback);
    }

    /// <inheritdoc cref="Select"/>
    public void DragSelect()
    {
        Hand?.SelectCard(this);
        Do(fsm.DragSelect, OnDragSelectCallback);
    }

    /// <summary>Draws it over the other cards, or at its place among them.</summary>
    public void BringForward(bool forward)
    {
        foreach (var part in parts)
            part.Order = forward ? 1 : 0;
    }

    /// <summary>All that is written on it will soon be so many times as large.</summary>
    internal void Grows(float times)
    {
        foreach (var part in parts)
        {
            if (part is TextRenderer text)
                text.Grows = times;
        }
    }

    /// <param name="light">Darker cards still cover those behind them.</param>
    internal void Show(bool forward, float light)
    {
        BringForward(forward);
        foreach (var part in parts)
        {
            if (part is SpriteRenderer picture)
                picture.Material.BaseColor = new(light, light, light);
        }
    }

    protected override void OnWake()
    {
        Size = Transform.LocalScale;
        (Movement, Rotation, Scale) = (new(Transform), new(Transform), new(Transform));
        parts = Owner.AllBelow<Drawable>(includeInactive: true);
        fsm = new(this);
    }

    protected override void OnUpdate()
    {
        fsm.Tick();
        Movement.Tick();
        Rotation.Tick();
        Scale.Tick();
    }

    private static void Do(Action enter, Action? told)
    {
        enter();
        told?.Invoke();
    }
}
