using Scripts.GameMap.Widgets;

namespace Scripts.GameMap;

/// <summary>A sign over something that the player can use.</summary>
public sealed class InteractHUD : Component
{
    private SpriteRenderer? sign;

    public Sprite? m_TagSprite;

    /// <summary>How near the player has to be.</summary>
    public float m_Range;

    /// <summary>Where it hangs, as this object sees it.</summary>
    public Vector3 m_Offset;

    /// <summary>Only while the player is near; else always.</summary>
    public bool IsUseCollider;

    protected override void OnStart()
    {
        var tag = new SceneObject("temp InteractTag", Transform);
        tag.Transform.LocalPosition = m_Offset;
        tag.Add<K7EmotionTagView>();
        sign = tag.Add<SpriteRenderer>();
        sign.Sprite = m_TagSprite;
        sign.Enabled = !IsUseCollider;
        if (!IsUseCollider)
            return;
        var zone = tag.Add<SphereCollider>();
        (zone.IsTrigger, zone.Radius) = (true, m_Range);
        zone.Entered += other => Show(other.Owner.Tag == "Player" || sign.Enabled);
        zone.Left += _ => Show(false);
    }

    private void Show(bool isNear) => sign.Alive()?.Enabled = isNear;
}
