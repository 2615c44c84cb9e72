namespace KXFrameWork.RoomService;

public interface IRoomLogicDebugInfo
{
    /// <summary>The time spent in loops.</summary>
    long TotalTicks { get; }

    /// <summary>How long loops took: how many up to 1 ms, up to 2 ms and so on, and the longest.</summary>
    string LoopCostRange { get; }
}
