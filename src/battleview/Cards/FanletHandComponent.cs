/*
 * Runs a card through its states and moves it. Draw, Enable, Disable and Select all change state
 * through Enter, which sends a selected card back first; they then start motions that OnUpdate
 * advances. OnWake must have run before them, as it records the size and creates the motions.
 */
namespace Tools.UI.Card;

/// <summary>A card that lies in a hand.</summary>
public sealed class FanletHandComponent : Component
{
    /// <summary>Where chosen cards stand, before they are lifted.</summary>
    private const float SelectedLevel = -4;

    private CardState state;
    /// <summary>
    /// The place and turn to go back to; they count only while the card is selected.
    /// </summary>
    private Vector3 size, placeBefore, turnBefore;
    private List<Drawable> parts = [];

    public FanletParameters cardConfigsParameters = null!;

    /// <summary>The card's picture.</summary>
    public SpriteRenderer Cover = null!;

    /// <summary>The card's own size, whatever lies on it.</summary>
    public SpriteRenderer MyRenderer = null!;

    public UiMotionMovementCard Movement { get; private set; } = null!;
    public UiMotionRotationCard Rotation { get; private set; } = null!;
    public UiMotionScaleCard Scale { get; private set; } = null!;

    public bool IsSelecting => state == CardState.Select;
    public bool IsDisabled => state == CardState.Disable;

    /// <summary>Grows while the hand moves it to its place.</summary>
    public void Draw()
    {
        Enter(CardState.Draw);
        // Set after Enter, so that growth starts from the small size whatever scale the card had.
        Transform.LocalScale = size * cardConfigsParameters.StartSizeWhenDraw;
        Scale.Execute(size, cardConfigsParameters.ScaleSpeed);
    }

    public void Enable()
    {
        Enter(CardState.Idle);
        Show(forward: false, alpha: 1);
        Scale.Execute(size, cardConfigsParameters.ScaleSpeed);
    }

    public void Disable()
    {
        Enter(CardState.Disable);
        Show(forward: false, cardConfigsParameters.DisabledAlpha);
    }

    public void Select()
    {
        // A second call would record the lifted place as the one to return to.
        if (IsSelecting)
            return;
        Enter(CardState.Select);
        (placeBefore, turnBefore) = (Transform.Position, Transform.Euler);
        var look = cardConfigsParameters;
        // A card 3 high with a HoverHeight of 1 gives 0.1 * (1.5 + 1) = 0.25, so it stands at
        // -3.75.
        var lift = 0.1f * (MyRenderer.Bounds.Size.y / 2 + look.HoverHeight);
        Movement.Execute(Transform.Position with { y = SelectedLevel + lift }, look.HoverSpeed);
        Scale.Execute(size * look.HoverScale, look.ScaleSpeed);
        if (!look.HoverRotation)
            Rotation.Execute(default, look.RotationSpeed);
        Show(forward: true, alpha: 1);
    }

    /// <summary>Draws it over the other cards, or at its place among them.</summary>
    public void BringForward(bool forward)
    {
        foreach (var part in parts)
            part.Order = forward ? 1 : 0;
    }

    protected override void OnWake()
    {
        size = Transform.LocalScale;
        Movement = new(Transform) { OnFinishMotion = Settle };
        Rotation = new(Transform);
        Scale = new(Transform);
        // Inactive parts are included, so those switched on later follow the order and tint too.
        parts = Owner.AllBelow<Drawable>(includeInactive: true);
    }

    protected override void OnUpdate()
    {
        // Settle can run inside this tick; the scaling it starts then advances in the same frame.
        Movement.Tick();
        Rotation.Tick();
        Scale.Tick();
    }

    private void Settle()
    {
        // Every finished movement ends up here, but a disabled or selected card must keep its
        // state.
        if (state == CardState.Draw)
            Enable();
    }

    private void Enter(CardState next)
    {
        // Checked before the state changes, while it still tells the old one. Motions that the
        // caller or the fan starts afterwards replace these targets.
        if (IsSelecting)
        {
            Movement.Execute(placeBefore, cardConfigsParameters.HoverSpeed);
            Rotation.Execute(turnBefore, cardConfigsParameters.RotationSpeed);
            Scale.Execute(size, cardConfigsParameters.ScaleSpeed);
        }
        state = next;
    }

    private void Show(bool forward, float alpha)
    {
        BringForward(forward);
        foreach (var part in parts)
        {
            // Text keeps its own colour; pictures alone are tinted.
            if (part is SpriteRenderer picture)
                picture.Material.BaseColor = Color.White.WithAlpha(alpha);
        }
    }
}
