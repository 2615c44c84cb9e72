/*
 * Numbers eight directions from 0, with CENTER apart at -1.
 */
namespace K7;

public enum MoveDirection
{
    CENTER = -1,
    UP = 0,
    RIGHT = 1,
    DOWN = 2,
    LEFT = 3,
    UP_RIGHT = 4,
    UP_LEFT = 5,
    DOWN_RIGHT = 6,
    DOWN_LEFT = 7,
}
