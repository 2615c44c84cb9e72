/*
 * Tells which way the pointer went; an unset value is None.
 */
namespace Tools.UI;

public enum DragDirection
{
    None = 0,
    Down = 1,
    Left = 2,
    Top = 3,
    Right = 4,
}
