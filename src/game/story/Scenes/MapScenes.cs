namespace Scripts.GameMap;

/// <summary>The way into maps, and what graphs mean there.</summary>
public static class MapScenes
{
    /// <summary>
    /// Takes the player to a map, in place of all that is open. When that fails he stays where he is, and sees it.
    /// </summary>
    /// <returns>The map; null when he has stayed.</returns>
    public static async Task<Scene?> Open(string scene)
    {
        var scenes = World.Current.Scenes;
        Scene? map = null;
        try
        {
            using (UIManager.Instance.ShowWindow<LoadingPanelUI>())
                map = await scenes.Load(scene);
        }
        finally
        {
            // The way there may have begun with a dark screen.
            if (map is null)
                scenes.First<StoryScreen>()?.LightScreen(0.5f, null);
        }
        if (map is null)
            return null;
        // The lobby's windows wait until he is back; what opens meanwhile doesn't bring them up.
        UIManager.Instance.HideAllWindows();
        UIManager.Instance.SetWindowStackIndex(WindowStackIndex.StackBattle);
        return map;
    }

    /// <summary>The game host knows now that the player's story goes on there.</summary>
    public static async Task Remember(Scene map)
    {
        if (GameHostApiCtrl.Current is { } host && host.IsConnected())
            await host.SwitchToSceneInChapter(map.Name);
    }

    /// <summary>Once, before the first script runs.</summary>
    public static void Bind()
    {
        ScriptBridges.Add(typeof(K7LuaBridge));
        GameEventManager.Instance.AddEventListener(ClientEventID.Logout, () =>
        {
            UIManager.Instance.SetWindowStackIndex(WindowStackIndex.StackNormal);
            ZiruZudidu.FilmRun.Forget();
            // The next player has seen nothing yet.
            GameChapterConfig.Instance.ForgetFlags();
        });
    }

    /// <summary>From now on the names in graphs mean what is open.</summary>
    internal static void Link(K7GameChapterAsset? chapter)
    {
        GameChapterConfig.Instance.currentChapter = chapter;
        FlagOption.RefreshCache();
        SceneBindingOption.LinkSceneConfig();
        SceneBindingOption.RefreshCache();
        // Few maps are a stage for films, too.
        if (ZiruZudidu.StudioBindingReference.Current is null)
            return;
        ZiruZudidu.StudioSceneBindingOption.LinkSceneConfig();
        ZiruZudidu.StudioSceneBindingOption.RefreshCache();
    }
}
