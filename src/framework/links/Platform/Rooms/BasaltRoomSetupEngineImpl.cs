/*
 * Carries out the sign-in, the making of rooms and their listing through PlatformClient. Addresses
 * and settings are read from BasaltClientConfig at each call, and the sign-in writes the user id
 * and token there, so it has to come before the two room calls. Each method hands its work to Or,
 * which turns unexpected exceptions into BasaltRoomSetupExceptions that name the address.
 */
using System.Globalization;

namespace KXFrameWork.Basalt;

public sealed class BasaltRoomSetupEngineImpl : SingletonI<BasaltRoomSetupEngineImpl, IBasaltRoomSetupRestAPI>, IBasaltRoomSetupRestAPI
{
    public Promise LoginForeign(IKXLogger logger, object secret) => Or("登录异常 [{0}]", BasaltClientConfig.IdServerURL, async () =>
    {
        var answer = await PlatformClient.Ask(
            BasaltClientConfig.IdServerURL,
            new ForeignAuthByUserSecret { Region = "ZOV", UserName = BasaltClientConfig.UserNickName, Secret = KXJsonFacade.ToJson(secret) });
        // Unlike a refused room, a refused sign-in isn't marked as a warning, so StartGameQuick
        // reports it as an error.
        if (!answer.Success)
            throw new BasaltRoomSetupException("登录失败 [{0}] [{1}]".f(BasaltClientConfig.IdServerURL, answer.Message), null);
        // An id that is missing or no int, such as "a12", becomes 0, and the sign-in still counts
        // as done.
        BasaltClientConfig.UserId = int.TryParse(answer.UserId, CultureInfo.InvariantCulture, out var id) ? id : 0;
        BasaltClientConfig.Token = answer.BearerToken;
    });

    public Promise CreateJoinRoom(IKXLogger logger, string roomName) => Or("创建房间异常[{0}]", BasaltClientConfig.GameServerURL, async () =>
    {
        logger.Info("创建一个新的房间：[{0}] ...", roomName);
        // RoomSetupDataFunc runs anew for each room that is made; without one, null is sent as
        // setup data.
        var answer = await PlatformClient.Ask(
            BasaltClientConfig.GameServerURL,
            new CreateRoom
            {
                RoomLogicPK = BasaltClientConfig.RoomLogicPK, RoomName = roomName,
                MaxUserCount = BasaltClientConfig.RoomMaxUserCount, ExpireMS = BasaltClientConfig.RoomExpireMS,
                RoomLogicSetupData = BasaltClientConfig.RoomSetupDataFunc is { } make ? KXJsonFacade.ToJson(make()) : null,
            },
            BasaltClientConfig.Token);
        if (!answer.Success)
            throw new BasaltRoomSetupException(warn: true, "创建房间错误 [{0}] [{1}]".f(BasaltClientConfig.GameServerURL, answer.ErrorMsg));
        logger.Info("创建一个新房间成功 [{0}].", roomName);
        // This runs inside Or, so the promise ends only after the start callback has returned, and
        // an exception from that callback is reported as a failure to create the room.
        BasaltRoomSetup.JoinRoomStartGame(logger, answer.RoomInfo!, answer.ClientIP);
    });

    public Promise<GetRoomListResponse> GetRoomList(IKXLogger logger) => Or(
        "获取房间列表异常 [{0}]", BasaltClientConfig.GameServerURL,
        () => PlatformClient.Ask(BasaltClientConfig.GameServerURL, new GetRoomList { RoomLogicPK = BasaltClientConfig.RoomLogicPK }, BasaltClientConfig.Token));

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
                // The filter lets refusals thrown by the work through as they are; wrapping them
                // would lose IsWarn.
                throw new BasaltRoomSetupException(complaint.f(url), e);
            }
        }
    }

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
