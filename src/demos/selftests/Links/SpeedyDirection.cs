/*
 * Combines as bits: BOTH is UP | DOWN, so HasFlag(UP) holds for it too.
 */
namespace KXFrameWork.RoomService.Test.Speedy;

[Flags]
public enum SpeedyDirection
{
    UP = 1,
    DOWN = 2,
    BOTH = 3,
}
