namespace K7.BattleGUI.BattleIndicator;

/// <summary>Marks a cell that is offered to the player. All states that show it look alike.</summary>
public sealed class BattlePointIndicator : Component
{
    private IndicatorState _state;

    public GroundPicture? _meshRenderer;

    public void SetState(IndicatorState state)
    {
        _state = state;
        Owner.Active = _state is >= IndicatorState.Normal and < IndicatorState.Hide;
    }
}
