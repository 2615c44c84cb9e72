namespace KXFrameWork.RoomService;

public sealed class SingleTypeRoomLogicFactory<T>(string PK) : SimpleRoomLogicFactory(new SimpleRoomLogicWorkShop<T>(PK))
    where T : IRoomLogic, new();
