namespace KXFrameWork.RoomService;

/// <summary>Makes the room that a task orders.</summary>
public interface IRoomLogicFactory
{
    IReadOnlyList<string> SupportedRoomLogicTypes { get; }
    event Action? LogicsChanged;
    void InvokeChanged();
    bool IsThisTypeSupported(string PK);

    /// <inheritdoc cref="IRoomLogic.Init"/>
    IRoomLogic Create(RoomTask rt, out string? clientSetupData);
}
