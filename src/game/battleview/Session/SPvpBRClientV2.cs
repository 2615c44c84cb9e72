using K7.BattleGUI;

namespace K7.Battle;

/// <summary>The agent of ranked battles.</summary>
public sealed class SPvpBRClientV2 : RoomClientBase
{
    /// <summary>Nobody will hear how the battle ends.</summary>
    public event Action? Lost;

    protected override object MethodExecutorThis => BattleView.I!;

    protected override void OnJoinRoomError()
    {
        base.OnJoinRoomError();
        Lost?.Invoke();
    }
}
