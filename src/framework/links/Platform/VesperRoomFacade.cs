/*
 * Finds or makes a room over RPC and starts the game in it. StartGameQuick copies its settings to
 * BasaltClientConfig, gets a room from JoinRoom and hands it to BasaltRoomSetup.JoinRoomStartGame.
 * The join methods take their settings as arguments and only return the room with the client's
 * address, so they can be used without starting a game. Remote requests go through Call, which
 * opens a connection for one request and turns its failures into BasaltRoomSetupExceptions.
 */
namespace KXFrameWork.Basalt;

/// <summary>Joins a room of a service that is called remotely, without signing in.</summary>
public static class VesperRoomFacade
{
    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("Vesper");

    /// <summary>When there is no room, only the log says why.</summary>
    public static async Task StartGameQuick(
        string gameName, string url, string roomLogicPK, string roomName, int maxUserCount, int roomExpireMS, Func<object>? roomSetupDataFunc,
        bool forceCreateNewRoom, string userNickName, Action? startGameAction, Action? onGameExit)
    {
        (BasaltClientConfig.GameServerURL, BasaltClientConfig.RoomLogicPK, BasaltClientConfig.UserNickName) = (url, roomLogicPK, userNickName);
        (BasaltClientConfig.RoomMaxUserCount, BasaltClientConfig.RoomExpireMS) = (maxUserCount, roomExpireMS);
        (BasaltClientConfig.RoomSetupDataFunc, BasaltClientConfig.StartGameAction) = (roomSetupDataFunc, startGameAction);
        // With null, a callback set by an earlier start stays in place.
        if (onGameExit is not null)
            BasaltClientConfig.OnGameExit = _ => onGameExit();
        using var timer = ExeTimerS.Get();
        try
        {
            var (room, clientIP) = await JoinRoom(url, roomLogicPK, roomName, maxUserCount, roomExpireMS, roomSetupDataFunc, forceCreateNewRoom, userNickName);
            BasaltRoomSetup.JoinRoomStartGame(_Logger, room, clientIP);
            _Logger.Info("游戏启动成功，花费 [{0}]", TimeSpan.FromMilliseconds(timer.MS).FormatTimeSpanShort());
        }
        catch (BasaltRoomSetupException e)
        {
            // Only failures to get a room end here. Other exceptions, such as one from
            // startGameAction or roomSetupDataFunc, reach the caller through the task.
            _Logger.WarnOrError(e.IsWarn, e.InnerException, "游戏[{0}]启动失败：[{1}]", gameName, e.Message);
        }
    }

    public static Task<(Room Room, string? ClientIP)> JoinRoom(
        string url, string roomLogicPK, string roomName, int maxUserCount, int roomExpireMS, Func<object>? roomSetupDataFunc, bool forceCreateNewRoom,
        string userNickName) => forceCreateNewRoom
            ? CreateJoinRoomAsync(url, roomLogicPK, roomName, maxUserCount, roomExpireMS, roomSetupDataFunc, userNickName)
            : JoinOrCreateJoinRoomAsync(url, roomLogicPK, roomName, maxUserCount, roomExpireMS, roomSetupDataFunc, userNickName);

    public static async Task<(Room Room, string? ClientIP)> JoinOrCreateJoinRoomAsync(
        string url, string roomLogicPK, string roomName, int maxUserCount, int roomExpireMS, Func<object>? roomSetDataFunc, string userNickName)
    {
        // If the list can't be had, the exception ends the attempt and no room is made. A list
        // that is null counts as empty and leads to a new room.
        var found = await GetRoomListAsync(url, roomLogicPK);
        return BasaltRoomSetup.FindFree(found.Rooms ?? [], _Logger) is { } room
            ? (room, found.ClientIP)
            : await CreateJoinRoomAsync(url, roomLogicPK, roomName, maxUserCount, roomExpireMS, roomSetDataFunc, userNickName);
    }

    public static async Task<(Room Room, string? ClientIP)> CreateJoinRoomAsync(
        string url, string roomLogicPK, string roomName, int maxUserCount, int roomExpireMS, Func<object>? roomSetDataFunc, string userNickName)
    {
        // The request is built before Call is entered, so the setup function runs before there is
        // a connection, and what it throws isn't wrapped.
        var answer = await CreateJoinRoomAsync(url, new()
        {
            RoomLogicPK = roomLogicPK, RoomName = roomName, CreatorNickName = userNickName, MaxUserCount = maxUserCount, ExpireMS = roomExpireMS,
            RoomLogicSetupData = roomSetDataFunc is null ? null : KXJsonFacade.ToJson(roomSetDataFunc()),
        });
        // The overload has already thrown if the answer was no success, so RoomInfo is taken to be
        // set here.
        return (answer.RoomInfo!, answer.ClientIP);
    }

    public static async Task<CreateRoomResponse> CreateJoinRoomAsync(string url, CreateRoomBasic req)
    {
        _Logger.Info("创建一个新的房间：[{0}] ...", req.RoomName);
        var answer = await Call<CreateRoomBasic, CreateRoomResponse>(url, "VesperGameService.CreateRoomAsync", req, "创建房间异常[{0}]");
        // The refusal has to be thrown out here: Call wraps every exception it catches, and IsWarn
        // would be lost inside the new one.
        if (!answer.Success)
            throw new BasaltRoomSetupException(warn: true, "创建房间错误 [{0}] [{1}]".f(url, answer.ErrorMsg));
        _Logger.Info("创建一个新房间成功 [{0}].", req.RoomName);
        return answer;
    }

    public static async Task<GetRoomListResponse> GetRoomListAsync(string url, string roomLogic)
    {
        var found = await Call<string, GetRoomListResponse>(url, "VesperGameService.GetRoomList", roomLogic, "获取房间列表异常 [{0}]");
        _Logger.Success("获取房间列表成功");
        return found;
    }

    private static async Task<TReply> Call<T, TReply>(string url, string method, T argument, string complaint)
    {
        try
        {
            // Connecting stands outside the inner try because there is nothing to destroy when it
            // fails. ConfigureAwait(false) holds for this method alone: the callers await without
            // it and return to their own context, if they had one.
            var client = await RpcClientFactorySmart.ConnectAsync(url).ConfigureAwait(false);
            try
            {
                // The await is needed although the task could be returned: without it the finally
                // block would destroy the client before the reply came. A null reply becomes an
                // exception that names the method, and is wrapped below like the others.
                return await client.Expect<TReply>().CallAsync1(method, argument).ConfigureAwait(false) ?? throw new InvalidDataException(method);
            }
            finally
            {
                client.Destroy("", false);
            }
        }
        catch (Exception e)
        {
            throw new BasaltRoomSetupException(complaint.f(url), e);
        }
    }
}
