namespace Scripts.GameMap.EventsGraph;

/// <summary>A mood pops up over somebody.</summary>
public sealed class K7NodeEmotionTag : K7SimpleNode
{
    public Sprite? m_TagSprite;
    [InPort] public Transform? m_Parent;
    public Vector3 m_Offset;
    public float m_Duration = 1.5f;

    /// <summary>The graph goes on when it is gone.</summary>
    public bool m_IsBlock = true;

    protected internal override Task DoExecute() =>
        Staging.ShowEmotion(m_TagSprite, GetInputValue(nameof(m_Parent), m_Parent), m_Offset, m_Duration, m_IsBlock);
}
