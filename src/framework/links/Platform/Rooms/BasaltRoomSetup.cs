/*
 * Takes a player from sign-in to a running game. StartGameQuick signs in first, because the room
 * calls send the token that the sign-in leaves in BasaltClientConfig, and then makes a room or
 * looks for one with a free seat. Both ways end in JoinRoomStartGame, which stores the room and
 * runs the start callback. The settings in BasaltClientConfig have to be filled in before.
 */
namespace KXFrameWork.Basalt;

/// <summary>The way to a room: signs in, joins the first room with a free seat or makes one, and starts the game.</summary>
public static class BasaltRoomSetup
{
    private static IBasaltRoomSetupRestAPI Platform => Solo<IBasaltRoomSetupRestAPI>.One!;

    /// <summary>Starts a small game. The promise ends well in any case: what went wrong is in the log.</summary>
    public static Promise StartGameQuick(string gameName, IKXLogger logger, object secret, bool forceCreateNewRoom, string roomName)
    {
        return Start().ToPromise();

        async Task Start()
        {
            using var timer = ExeTimerS.Get();
            try
            {
                await Platform.LoginForeign(logger, secret).ToTask();
                await (forceCreateNewRoom ? Platform.CreateJoinRoom(logger, roomName) : JoinOrCreateJoinRoom(logger, roomName)).ToTask();
                logger.Info("游戏启动成功，花费 [{0}]", TimeSpan.FromMilliseconds(timer.MS).FormatTimeSpanShort(includeMS: false));
            }
            catch (Exception e)
            {
                // Only a BasaltRoomSetupException with IsWarn set passes true here; for another
                // exception the cast gives null, and null == true is false.
                logger.WarnOrError((e as BasaltRoomSetupException)?.IsWarn == true, e.InnerException, "游戏[{0}]启动失败：[{1}]", gameName, e.Message);
            }
        }
    }

    public static Promise JoinOrCreateJoinRoom(IKXLogger logger, string roomName)
    {
        return Join().ToPromise();

        async Task Join()
        {
            try
            {
                var found = await Platform.GetRoomList(logger).ToTask();
                if (FindFree(found.Rooms!, logger) is { } room)
                {
                    JoinRoomStartGame(logger, room, found.ClientIP);
                    return;
                }
                await Platform.CreateJoinRoom(logger, roomName).ToTask();
            }
            catch (Exception e) when (e is not BasaltRoomSetupException)
            {
                // What the platform calls have already worded passes by with its IsWarn intact.
                // Wrapped here is the rest, such as an exception from the start callback of a room
                // that was found.
                throw new BasaltRoomSetupException("获取房间列表异常", e);
            }
        }
    }

    public static void JoinRoomStartGame(IKXLogger logger, Room room, string? clientIP)
    {
        (BasaltClientConfig.TheRoom, BasaltClientConfig.MyIP) = (room, clientIP);
        // The room and address are stored before this, so the callback can read them.
        if (BasaltClientConfig.StartGameAction is not { } start)
        {
            logger.Warn("可以开始启动游戏核心，上层没有设置回调");
            return;
        }
        logger.Info("开始启动游戏核心");
        start();
    }

    internal static Room? FindFree(List<Room> rooms, IKXLogger logger)
    {
        // Takes the first match in the order of the list: 4 users of 4 is passed over, 3 of 4 is
        // taken.
        var room = rooms.Find(static room => room.UserCount < room.MaxUserCount);
        if (room is null)
            logger.Info("找不到空余房间。");
        else
            logger.Info("找到一个有空的房间：[{0}], 最多 {1}个玩家，现有 {2}个：[{3}]",
                room.RoomName, room.MaxUserCount, room.UserCount, string.Join(",", room.Users ?? []));
        return room;
    }
}
