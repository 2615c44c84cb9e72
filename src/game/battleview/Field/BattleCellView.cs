/*
 * Shows one cell of the field by its state: SetState keeps the state, switches the object on or
 * off and picks the picture.
 */
namespace K7.BattleGUI.BattleGrid;

/// <summary>A cell that can be seen, with a picture for each state.</summary>
public sealed class BattleCellView : Component
{
    public GroundPicture m_Picture = null!;
    public Sprite? NormalMat;
    public Sprite? SelectingMat;
    public Sprite? WarnningMat;

    [NotAuthored]
    public CellState _state { get; private set; }

    public void SetState(CellState state)
    {
        _state = state;
        // A state outside these three, such as Hide, switches the object off and leaves the last
        // picture in place.
        Owner.Active = state is CellState.Normal or CellState.Selecting or CellState.Warrning;
        m_Picture.Sprite = state switch
        {
            CellState.Normal => NormalMat,
            CellState.Selecting => SelectingMat,
            CellState.Warrning => WarnningMat,
            _ => m_Picture.Sprite,
        };
    }
}
