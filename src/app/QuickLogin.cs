using K7.ServerAPI;

namespace QinglanValley;

/// <summary>Enters the game without its login window, for those who try something out. Who isn't known yet becomes a new player.</summary>
public static class QuickLogin
{
    /// <exception cref="InvalidOperationException">The host refused.</exception>
    public static async Task<GameData> Enter(string account, string password, string playerName)
    {
        using var login = new LoginLogic();
        await login.Init();
        var known = await login.Login(account, password);
        var token = known.Code == ServerCode.OK ? known.Token : (await login.Register(account, password)).Token;
        var reply = await login.TokenLogin(token ?? "", login.ServerList.FirstOrDefault());
        if (reply.IsNewUser && await GameHostApiCtrl.Current!.CreateNewUser(new() { name = playerName }) == 0)
            await login.SyncDataAsync();
        return GameHostApiCtrl.Current?.Root ?? throw new InvalidOperationException($"{account} can't enter: {reply.RetCode} {reply.Msg}");
    }
}
