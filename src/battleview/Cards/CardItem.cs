using Tools.UI.Card;

namespace K7.BattleGUI;

/// <summary>What is written on a card of the battle.</summary>
public sealed class CardItem : Component, IHoverHandler
{
    private const float Lift = 0.28f, LiftSeconds = 0.15f;

    public FanletHandComponent m_CardHandComponent = null!;

    /// <summary>All that is seen. It rises when it is pointed at; the place where the card is pressed stays.</summary>
    public Transform m_Face = null!;
    public SpriteRenderer m_CardBg = null!;
    public TextRenderer m_NameText = null!;
    public TextRenderer m_CostText = null!;
    public TextRenderer m_MoveCountText = null!;
    public TextRenderer m_TagText = null!;
    public TextRenderer m_CDText = null!;
    public SceneObject m_CostModule = null!;
    public SceneObject m_MoveModule = null!;

    /// <summary>Glows around a chosen card.</summary>
    public SceneObject m_Glow = null!;

    public Sprite m_CardBgSprite_Normal = null!;
    public Sprite m_CardBgSprite_Dart = null!;
    public Sprite m_CardBgSprite_Sub = null!;

    public AudioClip m_PickSound = null!;

    public void OnEnter(PointerEvent e)
    {
        if (m_CardHandComponent.IsSelecting || m_CardHandComponent.IsDisabled)
            return;
        m_CardHandComponent.BringForward(true);
        _ = m_Face.LocalMoveYTo(Lift, LiftSeconds);
    }

    public void OnExit(PointerEvent e)
    {
        m_CardHandComponent.BringForward(m_CardHandComponent.IsSelecting);
        _ = m_Face.LocalMoveYTo(0, LiftSeconds);
    }

    protected override void OnUpdate()
    {
        if (m_Glow.Active == m_CardHandComponent.IsSelecting)
            return;
        m_Glow.Active = m_CardHandComponent.IsSelecting;
        if (m_Glow.Active)
            this.PlaySound(m_PickSound);
    }
}
