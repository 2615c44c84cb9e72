namespace QinglanValley;

/// <summary>What lies behind the lobby.</summary>
public static class LobbyScene
{
    private const string Key = "Assets/Scenes/ABScenes/MainScene";

    /// <summary>The player is in the lobby again, wherever he was.</summary>
    public static async Task Open()
    {
        using (UIManager.Instance.ShowWindow<LoadingPanelUI>())
            await World.Current.Scenes.Load(Key);
        GameEventManager.Instance.Send(ClientEventID.EnterMainProcedure);
    }
}
