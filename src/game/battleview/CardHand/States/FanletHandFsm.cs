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
