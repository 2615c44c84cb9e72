namespace Scripts.GameMap.EventsGraph;

/// <summary>Stories that are told in pictures over the map: a background, and people who speak before it.</summary>
internal static class AVGNovel
{
    private const string Surprise = "Assets/BuildSource/Emotion/jing.png";
    private const float EmotionSeconds = 1.5f;

    /// <summary>As whom he is drawn; empty for others.</summary>
    private static string speaker = "";

    private static UIManager Windows => UIManager.Instance;

    /// <summary>Ends when the player has read it.</summary>
    public static async Task Say(AVGNodeSingleDialog line)
    {
        if (Windows.ShowWindow<global::UI.DialogPanelUI>() is not { } window)
            return;
        if (line.m_IsAside)
        {
            await window.ShowAside(line.m_Content);
            return;
        }
        var model = speaker = line.m_Role?.Character ?? "";
        var background = Windows.GetWindow<AVGBackground>();
        _ = background?.TakePosture(model, line.m_Posture);
        await window.Show(line.Speaker(isSeen: background?.FindModel(model) is not null), line.m_Content);
    }

    /// <param name="place">0 to 2, from left to right.</param>
    public static void ShowModel(AVGRoleSetting role, int place, string posture = "")
    {
        if (role.Character is not { Length: > 0 } model || (Windows.GetWindow<AVGBackground>() ?? Windows.ShowWindow<AVGBackground>()) is not { } background)
            return;
        background.ShowModel(model, place);
        _ = background.TakePosture(model, posture);
    }

    public static void HideModel(AVGRoleSetting role) => Windows.GetWindow<AVGBackground>()?.HideModel(role.Character);

    /// <summary>Something strikes the one who spoke last. The story doesn't wait for it.</summary>
    public static void ShowEmotion()
    {
        if ((Windows.GetWindow<AVGBackground>()?.FindModel(speaker) as Graphic ?? Windows.GetWindow<global::UI.DialogPanelUI>()?.characterImage) is not { } seen)
            return;
        var tag = new SceneObject("temp EmotionTag", seen.Transform);
        var mark = tag.Add<Image>();
        mark.Sprite = World.Current.Assets.Get<Sprite>(Surprise);
        mark.SetNativeSize();
        mark.Rect.AnchoredPosition = new(0, seen.Rect.Height / 2);
        _ = Staging.PopUp(tag, EmotionSeconds);
    }

    public static Task<int> Ask(IReadOnlyList<string> options) =>
        Windows.ShowWindow<global::UI.DialogPanelUI>()!.ShowSelect((RpgCharacterSetting?)null, "", options);

    /// <param name="seconds">How long the story waits for it.</param>
    public static async Task ShowBackground(Sprite? picture, float seconds, bool clearAll)
    {
        if (clearAll)
            Close();
        if (picture is not null)
            Windows.ShowWindow<AVGBackground>()?.Show(picture.Name, 1);
        await Frame.Wait(MathF.Max(0, seconds));
    }

    /// <summary>The map is seen again.</summary>
    public static void Close()
    {
        Windows.GetWindow<global::UI.DialogPanelUI>()?.Close();
        Windows.GetWindow<AVGBackground>()?.Close();
    }
}
