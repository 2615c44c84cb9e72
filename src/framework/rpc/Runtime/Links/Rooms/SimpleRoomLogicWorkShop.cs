namespace KXFrameWork.RoomService;

public class SimpleRoomLogicWorkShop(string pk, Func<IRoomLogic> factory) : IRoomLogicWorkShop
{
    public string PK => pk;

    public IRoomLogic CreateRoomLogic(RoomTask rt, out string? clientSetupData)
    {
        var logic = factory();
        logic.Init(rt, out clientSetupData);
        return logic;
    }
}

public sealed class SimpleRoomLogicWorkShop<T>(string pk) : SimpleRoomLogicWorkShop(pk, static () => new T())
    where T : IRoomLogic, new();
