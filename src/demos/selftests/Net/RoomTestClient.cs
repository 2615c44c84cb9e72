using KXFrameWork.Basalt;
using KXFrameWork.RoomService.Test.Speedy;

namespace KXFrameWork.RoomService.Test;

public static class RoomTestClient
{
    private const int Seconds = 5;

    /// <summary>Tests the links of the server whose hub this is, in a room that it makes.</summary>
    public static Task StartSpeedyTest(string url, int seconds = Seconds) =>
        new SpeedyClient().StartAsync("Dummy", 111, 222, SpeedyDirection.BOTH, seconds, request => VesperRoomFacade.CreateJoinRoomAsync(url, request));
}
