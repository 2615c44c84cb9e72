using Scripts.GameMap.Widgets;

namespace Scripts.GameMap;

/// <summary>A sign over something that the player can use. It is gone while a story is told.</summary>
public sealed class InteractHUD : Component
{
    /// <summary>Nothing that stands on the map hides it.</summary>
    private const int InFront = 3100;

    private SpriteRenderer? sign;
    private bool isNear;

    public Sprite? m_TagSprite;

    /// <summary>How near the player has to be.</summary>
    public float m_Range;

    /// <summary>Where it hangs, as this object sees it.</summary>
    public Vector3 m_Offset;

    /// <summary>Only while the player is near, and can do it; else always.</summary>
    public bool IsUseCollider;

    protected override void OnStart()
    {
        var tag = new SceneObject("temp InteractTag", Transform);
        tag.Transform.LocalPosition = m_Offset;
        tag.Add<K7EmotionTagView>();
        sign = tag.Add<SpriteRenderer>();
        sign.Sprite = m_TagSprite;
        sign.Material.Queue = InFront;
        isNear = !IsUseCollider;
        if (!IsUseCollider)
            return;
        var zone = tag.Add<SphereCollider>();
        (zone.IsTrigger, zone.Radius) = (true, m_Range);
        zone.Entered += other => isNear |= other.Owner.Tag == "Player";
        zone.Left += _ => isNear = false;
    }

    protected override void OnUpdate() => sign.Alive()?.Enabled = isNear && Scenes.Only<K7PlayerInputControl>() is not { Controlable: false }
        && (!IsUseCollider || Scenes.Only<PlayerViewDetector>() is not { } eyes || eyes.Sees(Owner));
}
