namespace KXFrameWork.RoomService;

public enum RoomTaskStatus
{
    OK = 0,
    FAILED = 1,
    EXCEPTION = 2,
    CANCELED = 3,
}
