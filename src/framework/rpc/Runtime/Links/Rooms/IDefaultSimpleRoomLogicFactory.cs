using KXFrameWork.RoomService;

namespace KXFrameWork.Interface.IOC;

/// <summary>Knows which factory the program uses.</summary>
public interface IDefaultSimpleRoomLogicFactory : ISolo
{
    SimpleRoomLogicFactory I { get; }
}
