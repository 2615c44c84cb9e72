/*
 * Joins one card's parts to a state machine and three motions, and is what hands, piles and
 * layouts handle as IFanlet. OnWake builds these helpers, so states can be asked for or changed
 * only after it has run. Commands enter a state and then call their optional callback, while
 * OnUpdate advances the state and the motions.
 */
namespace Tools.UI.Card;

/// <summary>A card on the screen: its parts, what it does, and how it moves.</summary>
public sealed class FanletHandComponent : Component, IFanlet
{
    private const int LayerToRenderNormal = 0, LayerToRenderTop = 1;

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

    public FanletHandFsm Fsm { get; private set; } = null!;
    public UiMotionBaseCard Movement { get; private set; } = null!;
    public UiMotionBaseCard Rotation { get; private set; } = null!;
    public UiMotionBaseCard Scale { get; private set; } = null!;

    public Drawable[] MyRenderers { get; private set; } = [];
    public Collider? MyCollider { get; private set; }
    /// <summary>
    /// Set by the pile that takes the card: the hand itself, or null in a graveyard.
    /// </summary>
    [NotAuthored] public IFanletHand? Hand { get; set; }
    /// <summary>
    /// Searched for at each read, and null while no FanletCamera is found.
    /// </summary>
    public Camera? MainCamera => Scenes.First<FanletCamera>()?.uiCamera;

    public bool IsSelecting => Fsm.IsCurrent<FanletSelect>();
    public bool IsDragSelecting => Fsm.IsCurrent<FanletDragSelect>();
    public bool IsHovering => Fsm.IsCurrent<FanletHover>();
    public bool IsDisabled => Fsm.IsCurrent<FanletDisable>();

    FanletParameters IFanletComponents.CardConfigsParameters => cardConfigsParameters;
    ReadOnlySpan<Drawable> IFanletComponents.Renderers => MyRenderers;
    SpriteRenderer IFanletComponents.MyRenderer => MyRenderer;
    Collider? IFanletComponents.Collider => MyCollider;
    IMouseInput IFanletComponents.Input => MyInput;

    public void Disable() => Do(Fsm.Disable, OnDisableCallback);
    public void Enable() => Do(Fsm.Enable, OnEnableCallback);
    public void Unselect() => Do(Fsm.Unselect, OnUnselectCallback);
    public void Draw() => Do(Fsm.Draw, OnDrawCallback);
    public void Discard() => Do(Fsm.Discard, OnDiscardCallback);
    public void Hover() => Fsm.Hover();

    public void Select()
    {
        // The hand disables all its cards, this one included, so the card must enter its own state
        // afterwards; the other way round it would end up disabled. Without a hand only the state
        // changes.
        Hand?.SelectCard(this);
        Do(Fsm.Select, OnSelectCallback);
    }

    public void DragSelect()
    {
        Hand?.SelectCard(this);
        Do(Fsm.DragSelect, OnDragSelectCallback);
    }

    public void BringForward(bool forward)
    {
        foreach (var part in MyRenderers)
            part.Order = forward ? LayerToRenderTop : LayerToRenderNormal;
    }

    protected override void OnWake()
    {
        MyCollider = Get<Collider>();
        // Gathered once, hidden parts too; a part added later is missed by BringForward.
        MyRenderers = [.. Owner.AllBelow<Drawable>(includeInactive: true)];
        (Movement, Rotation, Scale) = (new UiMotionMovementCard(this), new UiMotionRotationCard(this), new UiMotionScaleCard(this));
        Fsm = new(this);
    }

    protected override void OnUpdate()
    {
        // The state goes first, so a motion it starts here already advances in this update.
        Fsm.Tick();
        Movement.Tick();
        Rotation.Tick();
        Scale.Tick();
    }

    private static void Do(Action enter, Action? told)
    {
        // Entering comes first, so a callback that reads IsSelecting or its like meets the new
        // state.
        enter();
        told?.Invoke();
    }
}

/// <summary>Tells cards which camera sees them.</summary>
public sealed class FanletCamera : Component
{
    /// <summary>
    /// FanletBender also uses it to find which screen edge a hand is nearer to.
    /// </summary>
    public Camera uiCamera = null!;
}
