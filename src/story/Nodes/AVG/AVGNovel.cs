namespace Scripts.GameMap.EventsGraph;

/// <summary>Stories that are told in pictures over the map: a background, and people who speak before it.</summary>
internal static class AVGNovel
{
    private static UIManager Windows => UIManager.Instance;

    /// <summary>Ends when the player has read it.</summary>
    public static async Task Say(AVGNodeSingleDialog line)
    {
        if (Windows.ShowWindow<global::UI.DialogPanelUI>() is not { } window)
            return;
        if (line.m_IsAside)
            await window.ShowAside(line.m_Content);
        else
            await window.Show(line.Speaker, line.m_Content);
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
