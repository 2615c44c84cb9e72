namespace KXFrameWork.RoomService;

/// <summary>What happens in a room, from one <see cref="RoomTask"/> to its result.</summary>
public interface IRoomLogic
{
    string StatusForManager { get; }

    /// <summary>The end of the last loop.</summary>
    DateTime LastActiveDTUtc { get; }
    long LastActiveCostTicks { get; }
    int LoopCount { get; }
    IRoomLogicDebugInfo DebugInfo { get; }
    string RoomTaskPK { get; }

    /// <summary>Ends with the room, with its result.</summary>
    Task<string> MainTask { get; }

    /// <summary>Somebody wants to come in.</summary>
    /// <returns>False when it is plain from the data that he can't.</returns>
    bool OnProcessQuickKnock(byte[] data, int offset, int size, object? validationState);

    /// <summary>Somebody wants to come in, and gets his answer through the processor.</summary>
    void OnProcessKnock(
        object? validationState, byte[] data, int offset, int size, IHandShakeValidatorResultProcessor processor);

    Task<string> RunAsync();

    /// <param name="clientSetupData">What the room tells its clients, as JSON.</param>
    void Init(RoomTask rt, out string? clientSetupData);
}
