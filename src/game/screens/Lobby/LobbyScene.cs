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

/// <summary>The gate in the lobby that leads into the valley, to the map where the player's story stands.</summary>
public sealed class ValleyGate : Component
{
    private bool isOpening;

    public void OnClicked()
    {
        if (!isOpening)
            Enter().CatchAndLog();
    }

    private static async Task Return()
    {
        if (await LobbyScene.Open())
            LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_play_lobby_music");
    }

    private async Task Enter()
    {
        isOpening = true;
        try
        {
            if (!await K7SceneLoader.LoadScene(null, static () => Return().CatchAndLog()))
                UITools.DisplayPopInfo("山门还没有开", PopKind.Refusal);
        }
        finally
        {
            isOpening = false;
        }
    }
}
