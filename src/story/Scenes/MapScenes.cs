namespace Scripts.GameMap;

/// <summary>The way into maps, and what every scene means for graphs.</summary>
public static class MapScenes
{
    /// <summary>
    /// Takes the player to a map, in place of all that is open. When that fails he stays where he is, and sees it.
    /// </summary>
    public static async Task<bool> Open(string scene)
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
        return map is not null;
    }

    /// <summary>Once in a world: graphs learn of each scene that is loaded, before anything in it starts.</summary>
    public static void Watch(World world) => world.Scenes.Loaded += _ => Link();

    /// <summary>From now on the names in graphs mean what is open.</summary>
    public static void Link()
    {
        GameChapterConfig.Instance.currentChapter = K7GameSceneConfig.Current?.m_ChapterConfigNew;
        FlagOption.RefreshCache();
        SceneBindingOption.LinkSceneConfig();
        SceneBindingOption.RefreshCache();
        ZiruZudidu.StudioSceneBindingOption.LinkSceneConfig();
        ZiruZudidu.StudioSceneBindingOption.RefreshCache();
    }
}
