using Patterns.StateMachine;

namespace Tools.UI.Card;

/// <summary>What a card is doing. A new one does nothing yet.</summary>
public sealed class FanletHandFsm : BaseStateMachine
{
    public FanletHandFsm(IFanlet card) : base(card)
    {
        foreach (var state in (IState[])[new FanletIdle(card), new FanletDisable(card), new FanletSelect(card), new FanletDragSelect(card), new FanletHover(card), new FanletDraw(card), new FanletDiscard(card)])
            RegisterState(state);
        Initialize();
    }

    public void Enable() => Enter<FanletIdle>();
    public void Disable() => Enter<FanletDisable>();
    public void Select() => Enter<FanletSelect>();
    public void DragSelect() => Enter<FanletDragSelect>();
    public void Unselect() => Enter<FanletIdle>();
    public void Hover() => Enter<FanletHover>();
    public void Draw() => Enter<FanletDraw>();
    public void Discard() => Enter<FanletDiscard>();

    /// <summary>Cards never return to the state before, so none is kept.</summary>
    private void Enter<T>() where T : IState
    {
        PopState(isSilent: true);
        PushState<T>();
    }
}

public abstract class UiBaseCardState(IFanlet handler) : IState
{
    protected IFanlet Handler { get; } = handler;
    protected FanletParameters Parameters => Handler.CardConfigsParameters;

    /// <summary>The card's scale at rest.</summary>
    protected Vector3 DefaultSize { get; } = handler.Transform.LocalScale;

    public virtual void OnEnterState() { }
    public virtual void OnExitState() { }
    public virtual void OnUpdate() { }

    protected void MakeRenderFirst() => Handler.BringForward(true);
    protected void MakeRenderNormal() => Handler.BringForward(false);

    protected void EnableCollision() => Handler.Collider?.Enabled = true;
    protected void DisableCollision() => Handler.Collider?.Enabled = false;

    protected void Disable()
    {
        DisableCollision();
        MakeRenderNormal();
        Shade(Parameters.DisabledAlpha);
    }

    protected void RemoveAllTransparency() => Shade(1);

    /// <summary>Darkens it: a card that one can look through would not cover those behind it.</summary>
    private void Shade(float light)
    {
        foreach (var part in Handler.Renderers)
        {
            if (part is SpriteRenderer picture)
                picture.Material.BaseColor = new(light, light, light);
        }
    }
}

/// <summary>Grows while its hand moves it to its place.</summary>
public sealed class FanletDraw(IFanlet handler) : UiBaseCardState(handler)
{
    public override void OnEnterState()
    {
        DisableCollision();
        Handler.Transform.LocalScale = DefaultSize * Parameters.StartSizeWhenDraw;
        foreach (var part in Handler.Renderers)
        {
            // The letters will soon be that much larger.
            if (part is TextRenderer text)
                text.Grows = 1 / Parameters.StartSizeWhenDraw;
        }
        Handler.ScaleTo(DefaultSize, Parameters.ScaleSpeed);
        Handler.Movement.OnFinishMotion += GoToIdle;
    }

    public override void OnExitState() => Handler.Movement.OnFinishMotion -= GoToIdle;

    private void GoToIdle() => Handler.Enable();
}

/// <summary>Lies in the hand. One that is still on its way can be pressed as soon as the eye takes it for arrived.</summary>
public sealed class FanletIdle(IFanlet handler) : UiBaseCardState(handler)
{
    private const float Near = 0.25f;

    private bool isThere;

    public override void OnEnterState()
    {
        MakeRenderNormal();
        RemoveAllTransparency();
        Handler.ScaleTo(DefaultSize, Parameters.ScaleSpeed);
        DisableCollision();
        isThere = false;
        OnUpdate();
    }

    public override void OnUpdate()
    {
        if (isThere || Handler.Movement.IsOperating && Vector2.Distance(Handler.Transform.Position, Handler.Movement.Target) >= Near)
            return;
        EnableCollision();
        isThere = true;
    }
}

/// <summary>Out of the fan for a while. The card returns to where it was.</summary>
public abstract class LiftedCardState(IFanlet handler) : UiBaseCardState(handler)
{
    private Vector3 startEuler;

    protected Vector3 StartPosition { get; private set; }

    public override void OnEnterState()
    {
        CachePreviousValues();
        Handler.Movement.StopMotion();
        MakeRenderFirst();
        RemoveAllTransparency();
    }

    public override void OnExitState()
    {
        MakeRenderNormal();
        ResetValues();
        DisableCollision();
    }

    protected void ResetValues()
    {
        Handler.RotateTo(startEuler, Parameters.RotationSpeed);
        Handler.MoveTo(StartPosition, Parameters.HoverSpeed);
        Handler.ScaleTo(DefaultSize, Parameters.ScaleSpeed);
    }

    /// <summary>Stands upright and larger over the others, at a height of its own whatever its place in the fan.</summary>
    protected void Lift(float level)
    {
        var edge = Handler.MainCamera is { } camera
            ? Handler.Transform.CloserEdge(camera, Handler.Owner.World.Screen.Width, Handler.Owner.World.Screen.Height) : 1;
        var height = Handler.MyRenderer.Bounds.Size.y / 2 + Parameters.HoverHeight;
        Handler.MoveTo(StartPosition with { y = level + 0.1f * edge * height }, Parameters.HoverSpeed);
        Handler.ScaleTo(DefaultSize * Parameters.HoverScale, Parameters.ScaleSpeed);
        if (!Parameters.HoverRotation)
            Handler.RotateTo(default, Parameters.RotationSpeed);
    }

    /// <summary>One that is chosen on its way returns to where it was going.</summary>
    private void CachePreviousValues()
    {
        StartPosition = Handler.Movement.IsOperating ? Handler.Movement.Target : Handler.Transform.Position;
        startEuler = Handler.Rotation.IsOperating ? Handler.Rotation.Target : Handler.Transform.Euler;
    }
}

/// <summary>Pointed at.</summary>
public sealed class FanletHover(IFanlet handler) : LiftedCardState(handler)
{
    private const float Level = -3;

    public override void OnEnterState()
    {
        base.OnEnterState();
        Lift(Level);
    }
}

/// <summary>Chosen by a tap.</summary>
public sealed class FanletSelect(IFanlet handler) : LiftedCardState(handler)
{
    private const float Level = -4;

    public override void OnEnterState()
    {
        base.OnEnterState();
        Lift(Level);
    }
}

/// <summary>Chosen by a drag: rises while the pointer is above the hand, and sinks back when it returns there.</summary>
public sealed class FanletDragSelect(IFanlet handler) : LiftedCardState(handler)
{
    private const float HOVER_Y = 1, CARD_HUD_EDGE_Y = -4.5f;

    public override void OnUpdate()
    {
        if (Handler.MainCamera is { } camera && camera.ToWorld((Vector3)Handler.Input.MousePosition).y < CARD_HUD_EDGE_Y)
            ResetValues();
        else
            Handler.MoveTo(StartPosition + new Vector3(0, HOVER_Y, 0), Parameters.HoverSpeed);
    }
}

/// <summary>Lies in the hand, but can't be played now.</summary>
public sealed class FanletDisable(IFanlet handler) : UiBaseCardState(handler)
{
    public override void OnEnterState() => Disable();
}

/// <summary>Lies among those that were played.</summary>
public sealed class FanletDiscard(IFanlet handler) : UiBaseCardState(handler)
{
    public override void OnEnterState()
    {
        Disable();
        Handler.ScaleTo(DefaultSize * Parameters.DiscardedSize, Parameters.ScaleSpeed);
        Handler.RotateTo(default, Parameters.RotationSpeed);
    }
}
