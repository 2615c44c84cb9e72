/*
 * Copies the caller's settings into the static BasaltClientConfig and then has BasaltRoomSetup
 * sign in and find or make a room. The two overloads differ in the secret that proves who the
 * player is. Because the settings are static, a second call replaces those of the first, even
 * while that one is still starting.
 */
namespace KXFrameWork.Basalt;

/// <summary>Starts a small game for several players, with one call.</summary>
public static class BasaltRoomFacade
{
    /// <summary>For players whom their device knows.</summary>
    public static Promise StartGameQuick(
        string gameName, string gameServerURL, string iDServerURL, string roomLogicPK, int maxUserCount, int roomExpireMS,
        Func<object>? roomSetupDataFunc, Action? startGameAction, Action? onGameExit, string userName, string deviceID, string token,
        bool forceCreateNewRoom, string roomName)
    {
        // Has to come before Start, as signing in and the room calls read their addresses, names
        // and limits from BasaltClientConfig.
        Set(gameServerURL, iDServerURL, roomLogicPK, maxUserCount, roomExpireMS, roomSetupDataFunc, startGameAction, onGameExit, userName);
        return Start(gameName, new DeviceSecret { Token = token, DeviceId = deviceID }, forceCreateNewRoom, roomName);
    }

    /// <summary>For players with a password.</summary>
    public static Promise StartGameQuick(
        string gameName, string gameServerURL, string iDServerURL, string roomLogicPK, int maxUserCount, int roomExpireMS,
        Func<object>? roomSetupDataFunc, Action? startGameAction, Action? onGameExit, string userName, string password,
        bool forceCreateNewRoom, string roomName)
    {
        Set(gameServerURL, iDServerURL, roomLogicPK, maxUserCount, roomExpireMS, roomSetupDataFunc, startGameAction, onGameExit, userName);
        return Start(gameName, new PasswordSecret { Password = password }, forceCreateNewRoom, roomName);
    }

    /// <summary>
    /// The secret is passed on as a plain object and becomes JSON at sign-in.
    /// </summary>
    private static Promise Start(string gameName, object secret, bool forceCreateNewRoom, string roomName) =>
        BasaltRoomSetup.StartGameQuick(gameName, KXLogManager.GetLogger("BTFacade"), secret, forceCreateNewRoom, roomName);

    private static void Set(
        string gameServerURL, string iDServerURL, string roomLogicPK, int maxUserCount, int roomExpireMS,
        Func<object>? roomSetupDataFunc, Action? startGameAction, Action? onGameExit, string userName)
    {
        (BasaltClientConfig.GameServerURL, BasaltClientConfig.IdServerURL, BasaltClientConfig.RoomLogicPK) = (gameServerURL, iDServerURL, roomLogicPK);
        (BasaltClientConfig.RoomMaxUserCount, BasaltClientConfig.RoomExpireMS) = (maxUserCount, roomExpireMS);
        (BasaltClientConfig.RoomSetupDataFunc, BasaltClientConfig.StartGameAction) = (roomSetupDataFunc, startGameAction);
        // A null here keeps the handler that was set before, while the other settings are
        // overwritten even with null. The link that the game passes is dropped, since the caller's
        // action takes none.
        if (onGameExit is not null)
            BasaltClientConfig.OnGameExit = _ => onGameExit();
        BasaltClientConfig.UserNickName = userName;
    }

    /// <summary>
    /// Its properties make up the JSON in the Secret of the sign-in request, so renaming one
    /// changes what is sent.
    /// </summary>
    private sealed class DeviceSecret
    {
        public string? Token { get; set; }
        public string? DeviceId { get; set; }
    }

    /// <summary>
    /// Also sent as JSON; the user's name travels beside it in the request, from UserNickName.
    /// </summary>
    private sealed class PasswordSecret
    {
        public string? Password { get; set; }
    }
}
