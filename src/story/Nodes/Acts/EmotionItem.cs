namespace Scripts.GameMap.EventsGraph;

/// <summary>A mood pops up over somebody.</summary>
public sealed class EmotionItem : BaseItem
{
    public Sprite? m_TagSprite;
    public SceneBindingOption m_Parent = new();
    public Vector3 m_Offset;
    public float m_Duration = 1.5f;

    /// <summary>The next item begins when it is gone.</summary>
    public bool m_IsBlock = true;

    protected internal override Task DoExecute() =>
        Staging.ShowEmotion(m_TagSprite, m_Parent.TheFinalObj().OrThrow($"{m_Parent} to show a mood").Transform, m_Offset, m_Duration, m_IsBlock);

    public override bool NullCheck() => m_Parent.NullCheck();
}
