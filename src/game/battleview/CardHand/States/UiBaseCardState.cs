/*
 * Gives card states their shared tools for draw order, collision and shade. Concrete states
 * override the enter, exit and update hooks, which do nothing here, and call the helpers from
 * them. The resting scale is read once, when a state is constructed, so states must be built
 * before anything rescales the card.
 */
using Patterns.StateMachine;

namespace Tools.UI.Card;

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
            // Only sprites are shaded; text and other renderers keep their colour.
            if (part is SpriteRenderer picture)
                picture.Material.BaseColor = new(light, light, light);
        }
    }
}
