namespace Scripts.GameMap;

/// <summary>The maps of a chapter on one picture, and the way there.</summary>
public sealed class SceneSelectPanel : Component
{
    private static GameChapterSceneAsset? chosen;

    public Image m_BackgroundImage = null!;
    public Image m_PreviewImage = null!;

    /// <summary>One for each map. Where there are too few, the last one is the pattern of more.</summary>
    public Button[] m_SelectButtons = null!;

    /// <summary>Stands on the picture where the chosen map lies.</summary>
    public RectTransform m_Pointer = null!;
    public Button m_ConfirmButton = null!;

    public Color ChosenColor { get; set; } = Color.Yellow;

    /// <summary>What it shows at first.</summary>
    public GameChapterAsset? TestAsset;

    /// <summary>The map that is played. Null before the first.</summary>
    public static GameChapterSceneAsset? CurrentScene => Global<SceneSelectPanel, GameChapterSceneAsset>.I;

    /// <summary>This map is played now, and it is day.</summary>
    public static void SetSceneConfig(GameChapterSceneAsset sceneConfig)
    {
        chosen = sceneConfig;
        Global<SceneSelectPanel, GameChapterSceneAsset>.Set(static () => chosen!, autoResetWhenplay: false, afterBooted: false);
        CurrentScene?.Set(night: false);
    }

    /// <summary>The story may have opened another way since the last time.</summary>
    protected override void OnEnabled()
    {
        if (TestAsset is not null)
            LoadChapter(TestAsset);
    }

    protected override void OnUpdate()
    {
        if (World.Input.WasPressed(Key.Escape))
            OnClose();
    }

    public void LoadChapter(GameChapterAsset chapterAsset)
    {
        ArgumentNullException.ThrowIfNull(chapterAsset);
        m_BackgroundImage.Sprite = chapterAsset.BackgroundSprite;
        var player = GameHostApiCtrl.Current?.Root;
        var scenes = chapterAsset.ChapterScenes.FindAll(scene => player is null || scene is null || scene.IsOpen(player));
        while (m_SelectButtons is [.., var last] && m_SelectButtons.Length < scenes.Count)
            m_SelectButtons = [.. m_SelectButtons, last.Instantiate(last.Transform.Parent)];
        for (var i = 0; i < m_SelectButtons.Length; i++)
        {
            var button = m_SelectButtons[i];
            button.Owner.Active = i < scenes.Count;
            if (i >= scenes.Count)
                continue;
            var scene = scenes[i] ?? throw new InvalidOperationException($"{chapterAsset.Name}的第{i}个场景是空的");
            button.Label!.Text = scene.Name;
            button.Clicked = () => SwitchToScene(chapterAsset, scene, button);
        }
        if (scenes.Count > 0)
            m_SelectButtons[0].Clicked?.Invoke();
    }

    public void SwitchToScene(GameChapterAsset chapter, GameChapterSceneAsset scene, Button btn)
    {
        m_PreviewImage.Sprite = scene.PreviewImage;
        if (chapter.BackgroundSprite is { } picture)
        {
            var size = m_BackgroundImage.Rect.SizeDelta;
            m_Pointer.AnchoredPosition = new(size.x * scene.X / picture.Size.x, -size.y * scene.Y / picture.Size.y);
        }
        foreach (var button in m_SelectButtons)
            button.Get<Image>()?.Color = button == btn ? ChosenColor : Color.White;
        m_ConfirmButton.Clicked = () => OnConfirm(chapter, scene);
    }

    public static void OnConfirm(GameChapterAsset chapter, GameChapterSceneAsset scene) => UITask.RunAndLogError(async () =>
    {
        if (await MapScenes.Open($"{chapter.path}/{scene.ScenePath}") is not { } map)
            return;
        // The map itself may have done so, and then its story may have made it night.
        if (CurrentScene != scene)
            SetSceneConfig(scene);
        await MapScenes.Remember(map);
    });

    /// <summary>Stays here after all.</summary>
    public void OnClose() => Owner.Active = false;
}
