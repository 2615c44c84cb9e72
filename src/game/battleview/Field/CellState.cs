/*
 * Lists the cell states; BattleCellView switches its object off for Hide.
 */
namespace K7.BattleGUI.BattleGrid;

public enum CellState
{
    Normal,
    Selecting,
    Warrning,
    Hide,
}
