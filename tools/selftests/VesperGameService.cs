/*
 * Keeps a list of open rooms, each with its own RoomServer, the logic that runs in it and the Info
 * that clients are told. CreateRoomAsync picks the logic by key and adds a room; GetRoomList
 * brings the user names up to date and answers with the rooms of one logic. No timer clears old
 * rooms: both methods call RemoveEmpty first, so a room ends at the next request after its time.
 * The lock on the list covers all of this.
 */
using KXFrameWork.Basalt.Support.GameService;
using KXFrameWork.Demo.Lumo.SharedData;
using KXFrameWork.RoomService;
using KXFrameWork.RoomService.Test.Speedy;
using RoomPeer;
using SelfTests.Lumo;

namespace SelfTests.Runner;

/// <summary>Makes rooms on this machine, and tells who is in them. One where nobody is doesn't stay long.</summary>
[KXService]
public static class VesperGameService
{
    private const int MostRooms = 16, LongestLife = 60_000;

    private static readonly List<OpenRoom> rooms = [];

    [KXRPCLong]
    public static GetRoomListResponse GetRoomList(string? roomLogic)
    {
        lock (rooms)
        {
            RemoveEmpty();
            foreach (var room in rooms)
                room.Info.Users = room.Users;
            // The key has to match exactly, so null doesn't stand for all rooms.
            return new() { Rooms = [.. rooms.Select(static room => room.Info).Where(info => info.RoomLogicPK == roomLogic)], ClientIP = "127.0.0.1" };
        }
    }

    [KXRPCLong]
    public static CreateRoomResponse CreateRoomAsync(CreateRoomBasic request)
    {
        lock (rooms)
        {
            RemoveEmpty();
            // Null stands for two refusals, a full list and an unknown key; the count tells them
            // apart below, as it can't change under the lock.
            IRoom? logic = rooms.Count == MostRooms ? null : request.RoomLogicPK switch
            {
                ConstSettings.ROOM_LOGIC_KEY => new LumoRoom(),
                RandomUDRoomSetup.RoomLogic => new SpeedyRoom(request.RoomLogicSetupData?.FromJsonN<RandomUDRoomSetup>() ?? new()),
                _ => null,
            };
            if (logic is null)
                return new() { ErrorMsg = rooms.Count == MostRooms ? "房间太多" : "不知道的房间类型 [{0}]".f(request.RoomLogicPK), CurrentRoomCount = rooms.Count };
            var server = new RoomServer(logic);
            // The time to stay is held between 0 and a minute: 90000 becomes 60000, and -5 becomes
            // 0. Info still repeats the ExpireMS that was asked for.
            rooms.Add(new(server, logic, Environment.TickCount64 + Math.Clamp(request.ExpireMS, 0, LongestLife), new()
            {
                PK = Guid.NewGuid().ToString(), RoomLogicPK = request.RoomLogicPK, RoomName = request.RoomName, CreatorNickName = request.CreatorNickName,
                MaxUserCount = request.MaxUserCount, ExpireMS = request.ExpireMS, Users = [],
                RoomEndPoint = RoomEndPoint.FromIPPortKey($"127.0.0.1:{server.EndPoint.Port}:0"),
            }));
            return new() { Success = true, RoomInfo = rooms[^1].Info, ClientIP = "127.0.0.1", CurrentRoomCount = rooms.Count };
        }
    }

    /// <summary>
    /// Disposes a room in the same step that drops it from the list, so it happens once. The caller
    /// must hold the lock. TickCount64 doesn't jump when the clock is set.
    /// </summary>
    private static void RemoveEmpty() => rooms.RemoveAll(static room =>
    {
        var over = room.Users.Count == 0 && Environment.TickCount64 > room.StaysUntil;
        if (over)
            room.Dispose();
        return over;
    });

    private sealed record OpenRoom(RoomServer Server, IRoom Logic, long StaysUntil, Room Info) : IDisposable
    {
        /// <summary>
        /// Only LumoRoom gives names. Other logic counts as empty here, so its room goes once
        /// StaysUntil has passed.
        /// </summary>
        public List<string> Users => (Logic as LumoRoom)?.Names ?? [];

        public void Dispose()
        {
            // The server ends before the logic it was given; logic that isn't disposable, such as
            // SpeedyRoom, needs nothing more.
            Server.Dispose();
            (Logic as IDisposable)?.Dispose();
        }
    }
}
