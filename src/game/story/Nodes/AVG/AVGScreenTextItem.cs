namespace Scripts.GameMap.EventsGraph;

/// <summary>The narrator speaks out of the dark.</summary>
public sealed class AVGScreenTextItem : BaseItem
{
    /// <summary>Seconds until it is dark, and until it is light again.</summary>
    public float Time;
    public string Content = "";

    protected internal override async Task DoExecute()
    {
        var dark = UIManager.Instance.ShowWindow<BlackPanel>()!;
        await dark.DoChangeScreen(isLight: false, Time);
        await AVGNovel.Say(new() { m_Content = Content, m_IsAside = true });
        UIManager.Instance.GetWindow<global::UI.DialogPanelUI>()?.Close();
        await dark.DoChangeScreen(isLight: true, Time);
        dark.Close();
    }

    public override bool ContainsKey(string key) => Content.Contains(key, StringComparison.Ordinal);
    public override bool NullCheck() => !string.IsNullOrEmpty(Content);
}
