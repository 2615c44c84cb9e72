using QinglanValley;

namespace K7.ServerAPI;

/// <summary>Tells the dialogs who plays.</summary>
public sealed class GameSession : IGameSession
{
    public string PlayerId => GameHostApiCtrl.Current is { Uid: > 0 and var uid } ? uid.ToString(System.Globalization.CultureInfo.InvariantCulture) : "";

    public void LogOut() => GameHostApiCtrl.LoginOut();
}
