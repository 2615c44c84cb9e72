namespace Scripts.GameMap.EventsGraph;

/// <summary>The screen goes black, or appears again.</summary>
public sealed class AVGSetCoverItem : BaseItem
{
    private const float Seconds = 0.5f;

    public bool IsShow;

    protected internal override async Task DoExecute()
    {
        var cover = UIManager.Instance.ShowWindow<BlackPanel>()!;
        await cover.DoChangeScreen(!IsShow, Seconds);
        // A clear one would still hide what lies below.
        if (!IsShow)
            cover.Close();
    }
}
