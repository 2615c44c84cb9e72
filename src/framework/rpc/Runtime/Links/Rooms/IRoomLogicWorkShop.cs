namespace KXFrameWork.RoomService;

/// <summary>Makes rooms of one kind.</summary>
public interface IRoomLogicWorkShop
{
    /// <summary>The kind, as <see cref="RoomTask.RoomLogicPK"/> names it.</summary>
    string PK { get; }

    /// <inheritdoc cref="IRoomLogic.Init"/>
    IRoomLogic CreateRoomLogic(RoomTask rt, out string? clientSetupData);
}
