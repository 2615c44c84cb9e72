namespace KXFrameWork.Demo.Scripts;

/// <summary>For the buttons of a scene that shows how to enter and leave a room. There is no room behind them.</summary>
public sealed class MeetingRoom : Engine.Component
{
    public void SmartJoinRoom() { }
    public void SetProps() { }
    public void StopBKSend() { }
    public void LeaveRoom() { }
    public void Disconnect() { }
}
