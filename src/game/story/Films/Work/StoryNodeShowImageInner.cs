namespace ZiruZudidu;

/// <summary>Shows a picture over the scene, or takes it away.</summary>
public sealed class StoryNodeShowImageInner : IStoryNodeInner
{
    public Sprite? m_Image;

    /// <summary>From the middle of the screen.</summary>
    public Vector2Int m_Position;

    /// <summary>Seconds that it fades.</summary>
    public float m_ShowTime;
    public bool m_IsShow;

    public Task DoExecute(CancellationTokenSource cancelToken)
    {
        var window = UIManager.Instance.ShowWindow<ShowImagePanelUI>()!;
        if (m_IsShow)
            window.ShowImage(m_Image ?? throw new InvalidOperationException("There is no picture to show"), m_Position, m_ShowTime);
        else
            window.HideImage(m_ShowTime);
        return Task.CompletedTask;
    }
}
