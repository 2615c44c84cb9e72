using KXFrameWork.RoomService;

namespace KXFrameWork.Demo.Lumo.Client;

/// <summary>Who plays, and where: the start scene sets it for the next one.</summary>
public static class LumoSession
{
    public static RoomEndPoint? Room { get; set; }
    public static string NickName { get; set; } = SharedData.ConstSettings.DefaultName;
    public static uint UserId { get; set; }
}
