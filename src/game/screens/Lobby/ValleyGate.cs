namespace QinglanValley;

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
