using QinglanValley;

namespace K7.BattleGUI.BattleGrid;

/// <summary>Floats over somebody on the field: name, level, life, and how he can be aimed at.</summary>
public sealed class BattleRoleStatBar : Component
{
    /// <summary>From the middle of the bar to its ends, and to the signs beside them.</summary>
    private const float Half = 72, Reach = 88, Sign = Reach - Half;

    /// <summary>The height of the mark above it, and of the badges below it.</summary>
    private const float Mark = 32, Badges = 22;

    /// <summary>The width of the portrait beside it.</summary>
    private const float Head = 30;

    public static readonly Color LEFT_HP_COLOR = new(0, 0.6f, 0.4f), RIGHT_HP_COLOR = new(1, 1, 0);
    public static readonly Color LEFT_NAME_COLOR = new(0.65f, 0.93f, 0.62f), RIGHT_NAME_COLOR = new(1, 0.66f, 0.66f);

    /// <summary>Name and bar, around the bar's middle.</summary>
    private static readonly Rect room = new(-Half, -11, 2 * Half, 42);

    private readonly Dictionary<string, BuffBadge> badges = [];
    private Vector2 place, shift;
    private float edge;

    /// <summary>All of it. In a wider one the bar is longer.</summary>
    public RectTransform m_Frame = null!;

    public Label m_NameText = null!;
    public Label m_LevelText = null!;
    public SimpleHpBar m_HpBar = null!;
    public SimpleHpBar m_ShieldBar = null!;
    public SimpleHpBar m_EnergyBar = null!;
    public SceneObject m_ReviveBar = null!;
    public Image m_ReviveBarSlider = null!;
    public SceneObject m_SelectableMark = null!;
    public SceneObject m_LockedEnemyMark = null!;
    public Image m_LockedEnemyHead = null!;

    /// <summary>Arranges the badges of buffs.</summary>
    public Transform m_Badges = null!;
    public BuffBadge m_Badge = null!;

    /// <summary>The height at which it would float if it were alone.</summary>
    public float Home => place.y;

    /// <summary>Where its owner's face is on the canvas; empty while he shows none.</summary>
    public Rect Face { get; private set; }

    /// <summary>What it covers, with the level and the portrait at its ends.</summary>
    public Rect Seen
    {
        get
        {
            var bar = RoomAround(Transform.Position);
            return new(bar.x - Sign, bar.y, Sign + bar.width + (m_LockedEnemyMark.Active ? Head : 0), bar.height);
        }
    }

    /// <summary>How far from its own place it should float, because of others.</summary>
    [NotAuthored] public Vector2 Shift { get; set; }

    public void Place(Vector2 at, Rect face)
    {
        (place, Face) = (at, face);
        edge = Owner.GetAbove<Canvas>()!.FromPixels(new(World.Screen.Width, 0)).x - Reach;
        shift += (Shift - shift) * MathF.Min(1, Time.UnscaledDelta * 10);
        Transform.Position = Within(at + shift);
    }

    /// <summary>What it covers of the canvas when it floats that far from its own place.</summary>
    public Rect RoomAt(Vector2 shift) => RoomAround(Within(place + shift));

    public void SetName(string name) => m_NameText.Text = name;
    public void SetLevel(string level) => m_LevelText.Text = level;

    public void SetHpVal(int hp, int shield, int maxHp)
    {
        (m_HpBar.MaxValue, m_HpBar.Value) = (maxHp, hp);
        m_ShieldBar.Owner.Active = shield > 0;
        (m_ShieldBar.MaxValue, m_ShieldBar.Value) = (maxHp, Math.Min(maxHp, shield));
    }

    public void SetEnergyVal(float energy, float maxEnergy) => (m_EnergyBar.MaxValue, m_EnergyBar.Value) = (maxEnergy, energy);
    public void EnableMpBar(bool enable) => m_EnergyBar.Owner.Active = enable;
    public void EnableReviveBar(bool enable) => m_ReviveBar.Active = enable;
    public void SetReviveVal(float val) => m_ReviveBarSlider.Amount = val;

    /// <param name="isEnemy">True gives the colours of the player's own side.</param>
    public void SetTeamSide(bool isEnemy)
    {
        m_NameText.Color = isEnemy ? LEFT_NAME_COLOR : RIGHT_NAME_COLOR;
        m_HpBar.FullColour = isEnemy ? LEFT_HP_COLOR : RIGHT_HP_COLOR;
    }

    /// <summary>All styles look alike.</summary>
    public void SetStyle(short type) { }

    public void EnableSelectableMark(bool enable) => m_SelectableMark.Active = enable;

    public void HighlightSelectableMark(bool enable, bool isEnemy)
    {
        if (m_SelectableMark.Get<Image>() is { } mark)
            mark.Color = !enable ? new(0.4392157f, 0.8586448f, 1) : isEnemy ? Color.Red : Color.Yellow;
    }

    public void ShowLockedEnemyMark(string roleKey)
    {
        m_LockedEnemyMark.Active = true;
        m_LockedEnemyHead.Sprite = CardCovers.Portrait(CardCovers.WithoutStory(roleKey));
    }

    public void HideLockedEnemyMark() => m_LockedEnemyMark.Active = false;

    public void ShowBadge(string buffKey, Sprite? icon, Color color)
    {
        if (!badges.TryGetValue(buffKey, out var badge))
            badges.Add(buffKey, badge = PooledCopies.Take(m_Badge.Owner, m_Badges).Get<BuffBadge>()!);
        badge.Show(icon, color);
    }

    public void RemoveBadge(string buffKey)
    {
        if (badges.Remove(buffKey, out var badge))
            PooledCopies.Return(badge.Owner);
    }

    /// <summary>Whoever waits at the edge of the field keeps all of his.</summary>
    private Vector2 Within(Vector2 at) => new(MathF.Max(Reach, MathF.Min(at.x, edge)), at.y);

    private Rect RoomAround(Vector2 middle)
    {
        var (above, below) = (m_SelectableMark.Active ? Mark : 0, badges.Count > 0 ? Badges : 0);
        return new(room.x + middle.x, room.y + middle.y - below, room.width, room.height + above + below);
    }

    protected override void OnWake()
    {
        EnableMpBar(false);
        EnableReviveBar(false);
        EnableSelectableMark(false);
    }

    protected override void OnEnabled() => Owner.GetAbove<StatusBars>()?.Add(this);
    protected override void OnDisabled() => Owner.GetAbove<StatusBars>()?.Remove(this);
}

/// <summary>The sign of something that lasts, below a status bar.</summary>
public sealed class BuffBadge : Component
{
    public Image m_Ring = null!;
    public Image m_Icon = null!;

    public void Show(Sprite? icon, Color color)
    {
        m_Icon.Sprite = icon;
        m_Icon.Color = m_Ring.Color = color;
    }
}

/// <summary>A bar that shows a share of <see cref="MaxValue"/>. What it loses stays pale for a moment.</summary>
public sealed class SimpleHpBar : Component
{
    private const float Lingers = 0.3f, Shrinks = 0.4f;

    private Color _Color = new(0.44f, 0.96f, 0.44f);
    private float hpValue, pale;

    public Image HpBar = null!;

    /// <summary>Lies behind the bar and shows what was lost.</summary>
    public Image? Lost;

    public float MaxValue = 1000;

    [NotAuthored]
    public float Value
    {
        get => hpValue;
        set
        {
            hpValue = value;
            var before = HpBar.Amount;
            HpBar.Amount = value / MaxValue;
            if (HpBar.Amount < before)
                pale = Lingers;
        }
    }

    [NotAuthored]
    public Color FullColour
    {
        get => _Color;
        set => HpBar.Color = _Color = value;
    }

    protected override void OnUpdate()
    {
        if (Lost is null)
            return;
        pale -= Time.Delta;
        var left = Lost.Amount - HpBar.Amount;
        if (left <= 0 || pale <= 0)
            Lost.Amount = left <= 0.002f ? HpBar.Amount : Lost.Amount - left * MathF.Min(1, Time.Delta / Shrinks * 3);
    }
}
