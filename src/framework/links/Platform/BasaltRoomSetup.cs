/*
 * Leads from a sign-in to a running game. StartGameQuick calls the platform through
 * IBasaltRoomSetupRestAPI: LoginForeign leaves UserId and Token in BasaltClientConfig, and the
 * room calls after it send that token. Whether a room was found or made, JoinRoomStartGame stores
 * it and runs StartGameAction. BasaltRoomSetupEngineImpl turns failures into
 * BasaltRoomSetupException, and StartGameQuick ends their way by logging them. All steps share the
 * static config, so they have to run in this order and for one game at a time.
 */
using System.Globalization;

namespace KXFrameWork.Basalt;

/// <summary>The way to a room: signs in, joins the first room with a free seat or makes one, and starts the game.</summary>
public static class BasaltRoomSetup
{
    /// <summary>
    /// Looked up at each use, so an implementation has to be in place before the first call.
    /// </summary>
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
                // Waits for the sign-in, because creating and listing rooms both send the Token it
                // stores.
                await (forceCreateNewRoom ? Platform.CreateJoinRoom(logger, roomName) : JoinOrCreateJoinRoom(logger, roomName)).ToTask();
                logger.Info("游戏启动成功，花费 [{0}]", TimeSpan.FromMilliseconds(timer.MS).FormatTimeSpanShort(includeMS: false));
            }
            catch (Exception e)
            {
                // A refused room is logged as a warning, a refused sign-in or a broken connection
                // as an error. InnerException is null when the platform itself said no, as the
                // message then tells all.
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
                // A room from the list is entered without a further request to the platform; one
                // is created only when none has a seat left.
                if (FindFree(found.Rooms!, logger) is { } room)
                {
                    JoinRoomStartGame(logger, room, found.ClientIP);
                    return;
                }
                await Platform.CreateJoinRoom(logger, roomName).ToTask();
            }
            catch (Exception e) when (e is not BasaltRoomSetupException)
            {
                // Exceptions that are already of this type pass by the filter. Wrapping them again
                // would hide their message and reset IsWarn to false.
                throw new BasaltRoomSetupException("获取房间列表异常", e);
            }
        }
    }

    /// <summary>
    /// Both ways to a room end here. The room and address are stored first, because the callback
    /// takes no arguments and has to find them in BasaltClientConfig. It runs within this call, so
    /// what it throws reaches the caller.
    /// </summary>
    public static void JoinRoomStartGame(IKXLogger logger, Room room, string? clientIP)
    {
        (BasaltClientConfig.TheRoom, BasaltClientConfig.MyIP) = (room, clientIP);
        if (BasaltClientConfig.StartGameAction is not { } start)
        {
            logger.Warn("可以开始启动游戏核心，上层没有设置回调");
            return;
        }
        logger.Info("开始启动游戏核心");
        start();
    }

    /// <summary>
    /// Takes the first match in the order of the list, not the emptiest: of 4/4, 3/4 and 0/4 it is
    /// the second. Null when all are full or the list is empty.
    /// </summary>
    internal static Room? FindFree(List<Room> rooms, IKXLogger logger)
    {
        var room = rooms.Find(static room => room.UserCount < room.MaxUserCount);
        if (room is null)
            logger.Info("找不到空余房间。");
        else
            logger.Info("找到一个有空的房间：[{0}], 最多 {1}个玩家，现有 {2}个：[{3}]",
                room.RoomName, room.MaxUserCount, room.UserCount, string.Join(",", room.Users ?? []));
        return room;
    }
}

/// <summary>
/// Sends the requests through PlatformClient. Each method runs its work inside Or, so callers meet
/// one type of exception, whether the connection failed or the platform refused.
/// </summary>
public sealed class BasaltRoomSetupEngineImpl : SingletonI<BasaltRoomSetupEngineImpl, IBasaltRoomSetupRestAPI>, IBasaltRoomSetupRestAPI
{
    public Promise LoginForeign(IKXLogger logger, object secret) => Or("登录异常 [{0}]", BasaltClientConfig.IdServerURL, async () =>
    {
        // Goes out without a token, since this answer is what brings it.
        var answer = await PlatformClient.Ask(
            BasaltClientConfig.IdServerURL,
            new ForeignAuthByUserSecret { Region = "ZOV", UserName = BasaltClientConfig.UserNickName, Secret = KXJsonFacade.ToJson(secret) });
        if (!answer.Success)
            throw new BasaltRoomSetupException("登录失败 [{0}] [{1}]".f(BasaltClientConfig.IdServerURL, answer.Message), null);
        // An id that is missing or not a number becomes 0, and the sign-in still counts as done.
        BasaltClientConfig.UserId = int.TryParse(answer.UserId, CultureInfo.InvariantCulture, out var id) ? id : 0;
        BasaltClientConfig.Token = answer.BearerToken;
    });

    public Promise CreateJoinRoom(IKXLogger logger, string roomName) => Or("创建房间异常[{0}]", BasaltClientConfig.GameServerURL, async () =>
    {
        logger.Info("创建一个新的房间：[{0}] ...", roomName);
        // The setup data is made only here, so RoomSetupDataFunc doesn't run when an existing room
        // is joined. Without a function null is sent.
        var answer = await PlatformClient.Ask(
            BasaltClientConfig.GameServerURL,
            new CreateRoom
            {
                RoomLogicPK = BasaltClientConfig.RoomLogicPK, RoomName = roomName,
                MaxUserCount = BasaltClientConfig.RoomMaxUserCount, ExpireMS = BasaltClientConfig.RoomExpireMS,
                RoomLogicSetupData = BasaltClientConfig.RoomSetupDataFunc is { } make ? KXJsonFacade.ToJson(make()) : null,
            },
            BasaltClientConfig.Token);
        // Uses the constructor with warn, which makes StartGameQuick log a warning instead of an
        // error.
        if (!answer.Success)
            throw new BasaltRoomSetupException(warn: true, "创建房间错误 [{0}] [{1}]".f(BasaltClientConfig.GameServerURL, answer.ErrorMsg));
        logger.Info("创建一个新房间成功 [{0}].", roomName);
        BasaltRoomSetup.JoinRoomStartGame(logger, answer.RoomInfo!, answer.ClientIP);
    });

    /// <summary>
    /// Asks for rooms of the configured RoomLogicPK, so that games of another kind aren't joined.
    /// </summary>
    public Promise<GetRoomListResponse> GetRoomList(IKXLogger logger) => Or(
        "获取房间列表异常 [{0}]", BasaltClientConfig.GameServerURL,
        () => PlatformClient.Ask(BasaltClientConfig.GameServerURL, new GetRoomList { RoomLogicPK = BasaltClientConfig.RoomLogicPK }, BasaltClientConfig.Token));

    /// <summary>
    /// Do is async and calls work inside its try, so an exception thrown before the first await is
    /// caught as well. The complaint gets its url only on failure.
    /// </summary>
    private static Promise Or(string complaint, string? url, Func<Task> work)
    {
        return Do().ToPromise();

        async Task Do()
        {
            try
            {
                await work();
            }
            catch (Exception e) when (e is not BasaltRoomSetupException)
            {
                throw new BasaltRoomSetupException(complaint.f(url), e);
            }
        }
    }

    /// <summary>
    /// The same rule for work that brings a result, which is passed on unchanged.
    /// </summary>
    private static Promise<T> Or<T>(string complaint, string? url, Func<Task<T>> work)
    {
        return Do().ToPromise();

        async Task<T> Do()
        {
            try
            {
                return await work();
            }
            catch (Exception e) when (e is not BasaltRoomSetupException)
            {
                throw new BasaltRoomSetupException(complaint.f(url), e);
            }
        }
    }
}

/// <summary>What the way to a room needs of the platform. Failures are <see cref="BasaltRoomSetupException"/>s.</summary>
public interface IBasaltRoomSetupRestAPI : ISolo
{
    /// <summary>
    /// Has to store UserId and Token in BasaltClientConfig, as it returns neither.
    /// </summary>
    Promise LoginForeign(IKXLogger logger, object secret);
    /// <summary>
    /// Besides making the room it has to start the game; JoinOrCreateJoinRoom does nothing more
    /// after it.
    /// </summary>
    Promise CreateJoinRoom(IKXLogger logger, string roomName);
    Promise<GetRoomListResponse> GetRoomList(IKXLogger logger);
}

/// <summary>The game that is to be started, and what was found for it. There is one at a time.</summary>
public static class BasaltClientConfig
{
    public static string? GameServerURL { get; set; }
    public static string? IdServerURL { get; set; }
    /// <summary>
    /// IdServerURL must be set and absolute, or Uri throws. If it names no port, the scheme's own
    /// is given, such as 443 for https.
    /// </summary>
    public static string IdServerHostPort => new Uri(IdServerURL!) is var uri ? "{0}:{1}".f(uri.Host, uri.Port) : "";

    /// <summary>The kind of game.</summary>
    public static string? RoomLogicPK { get; set; }

    /// <summary>Makes what a new room has to know.</summary>
    public static Func<object>? RoomSetupDataFunc { get; set; }
    /// <summary>
    /// This and RoomExpireMS are sent when a room is created; a room that is joined keeps its own
    /// limits.
    /// </summary>
    public static int RoomMaxUserCount { get; set; }
    public static int RoomExpireMS { get; set; }

    public static string? Token { get; set; }
    public static Room? TheRoom { get; set; }
    /// <summary>
    /// The player's address as the platform reported it along with the room.
    /// </summary>
    public static string? MyIP { get; set; }
    public static int UserId { get; set; }
    public static string? UserNickName { get; set; }

    /// <summary>Runs when there is a room.</summary>
    public static Action? StartGameAction { get; set; }

    /// <summary>The game calls it at its end.</summary>
    public static Action<IPlayerLinkClient>? OnGameExit { get; set; }
}

/// <summary>Why there is no room.</summary>
public sealed class BasaltRoomSetupException : Exception
{
    public BasaltRoomSetupException(bool warn, string message) : base(message) => IsWarn = warn;
    /// <summary>
    /// IsWarn stays false here, so these failures are logged as errors.
    /// </summary>
    public BasaltRoomSetupException(string message, Exception? innerException) : base(message, innerException) { }

    /// <summary>The platform didn't want to, but nothing is broken.</summary>
    public bool IsWarn { get; }
}
