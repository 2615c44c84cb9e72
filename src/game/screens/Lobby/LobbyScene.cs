namespace QinglanValley;

/// <summary>What lies behind the lobby.</summary>
public static class LobbyScene
{
    private const string Key = "Assets/Scenes/ABScenes/MainScene";

    /// <summary>The player is in the lobby again, wherever he was.</summary>
    /// <returns>False when he has logged out on the way.</returns>
    public static async Task<bool> Open()
    {
        var login = GameHostApiCtrl.Current;
        using (UIManager.Instance.ShowWindow<LoadingPanelUI>())
            await World.Current.Scenes.Load(Key);
        if (GameHostApiCtrl.Current != login)
        {
            // The scene has come over the title. Somebody who is in again by now gets his own lobby.
            if (GameHostApiCtrl.Current is null)
                Solo<IGameWindows>.One?.ShowLogin();
            return false;
        }
        GameEventManager.Instance.Send(ClientEventID.EnterMainProcedure);
        return true;
    }
}
