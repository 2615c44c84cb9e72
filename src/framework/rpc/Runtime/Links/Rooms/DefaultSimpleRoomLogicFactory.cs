/*
 * Holds the room logic factory that its constructor was given; null is refused there, so readers
 * needn't check.
 */
using KXFrameWork.RoomService;

namespace KXFrameWork.Component;

public sealed class DefaultSimpleRoomLogicFactory : IDefaultSimpleRoomLogicFactory
{
    public DefaultSimpleRoomLogicFactory(SimpleRoomLogicFactory i)
    {
        Mini.ThrowNullIf(i, "程序编写错误：DefaultSimpleRoomLogicFactory(null)");
        I = i;
    }

    public SimpleRoomLogicFactory I { get; }
}
