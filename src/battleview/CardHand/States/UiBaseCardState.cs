/*
 * Gives each state its card and the card's parameters, with empty hooks to override as needed.
 */
using Patterns.StateMachine;

namespace Tools.UI.Card;

public abstract class UiBaseCardState(FanletHandComponent card) : IState
{
    protected FanletHandComponent Card { get; } = card;
    protected FanletParameters Look => Card.cardConfigsParameters;

    public virtual void OnEnterState() { }
    public virtual void OnExitState() { }
    public virtual void OnUpdate() { }

    /// <summary>
    /// DisabledAlpha is passed as light: it scales the colour, not the opacity.
    /// </summary>
    protected void Disable()
    {
        Card.TakesPointer = false;
        Card.Show(forward: false, Look.DisabledAlpha);
    }
}
