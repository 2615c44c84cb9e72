using K7.BattleGUI.BattleIndicator;

namespace K7.BattleGUI;

/// <summary>Everything around the field: clock, souls, rage, what the player switches and aims with.</summary>
public sealed partial class BattleController : Component
{
    public static BattleController? I => World.CurrentOrNull?.Scenes.Only<BattleController>(includeInactive: true);

    /// <summary>Draws the cards over the field.</summary>
    public Camera m_CardUICamera = null!;
    public CardController m_CardController = null!;

    /// <summary>The other side's cards lie below the screen.</summary>
    public CardController m_CardController_Enemy = null!;

    public Label m_TimeText = null!;
    public CanvasGroup m_LeftSoulBarContainer = null!;
    public Image m_LeftSoulBar = null!;
    public Label m_LeftSoulText = null!;
    public Image m_LeftHead = null!;
    public CanvasGroup m_RightSoulBarContainer = null!;
    public Image m_RightSoulBar = null!;
    public Label m_RightSoulText = null!;
    public Image m_RightHead = null!;
    public Label m_LeftNameText = null!;
    public Label m_RightNameText = null!;

    public SceneObject m_Nuqi = null!;
    public Label m_NuqiText = null!;
    public EnergyBar m_NuqiBar = null!;

    public CanvasGroup m_TipsContainer = null!;
    public Label m_TipsText = null!;

    public Toggle m_AutoBattleToggle = null!;
    public Toggle m_SpeedUpBattleToggle = null!;
    public Button m_GiveUpButton = null!;

    public BattleOverPanel m_OverPanel = null!;
    public SceneObject m_BossWarning = null!;
    public Image m_BossWarningFrame = null!;

    /// <summary>Where the player aims.</summary>
    public CastDecal m_Indicator = null!;

    /// <summary>Holds the marks of cells, and the arrows.</summary>
    public Transform m_IndicatorCanvas = null!;
    public BattlePointIndicator m_PointIndicatorPrefab = null!;
    public SceneObject m_CoverIndicatorPrefab = null!;
    public ArrowRenderer m_ArrowRenderer = null!;

    /// <summary>A card is laid on its target.</summary>
    public AudioClip CardSound { get; set; } = null!;

    protected override void OnWake()
    {
        m_Nuqi.Active = false;
        m_LeftNameText.Text = m_RightNameText.Text = m_TimeText.Text = "";
        m_AutoBattleToggle.Owner.Active = m_SpeedUpBattleToggle.Owner.Active = false;
        m_OverPanel.HideResult();
    }

    protected override void OnStart()
    {
        m_CardController.BindTeam(0);
        m_CardController_Enemy.BindTeam(1);
        ShowHand(isLeft: true);
        m_TipsContainer.Alpha = m_LeftSoulBarContainer.Alpha = m_RightSoulBarContainer.Alpha = 0;
        Camera.Main?.Stack.Add(m_CardUICamera);
        m_Indicator.Hide();
        m_Indicator.ShowRadius(0.5f, isEnemy: false);
        m_AutoBattleToggle.Changed = AutoBattle;
        m_SpeedUpBattleToggle.Changed = SpeedUpBattle;
        m_GiveUpButton.Clicked = GiveUpBattle;
    }

    protected override void OnUpdate()
    {
        UpdateAim();
        ShowState();
    }

    /// <summary>What the player has to choose.</summary>
    public enum CastIndicator
    {
        Disable,
        SelectSelf,
        SelectFriend,
        SelectEnemy,
        SelectPoint,
        SelectMultiFriend,
        SelectMultiEnemy,
        SelectLine,
    }

    /// <summary>Whom a card reaches from its target.</summary>
    public enum CoverIndicator
    {
        Disable,
        Circle,
        ScreenFriend,
        ScreenEnemy,
        AllFriend,
        AllEnemy,
        Cross,
        Line,
    }
}

/// <summary>Counts by lighting one picture after the other.</summary>
public sealed class EnergyBar : Component
{
    public List<Image> m_Points = null!;
    public Sprite m_On = null!;
    public Sprite m_Off = null!;

    [NotAuthored]
    public float Value
    {
        get;
        set
        {
            field = value;
            for (var i = 0; i < m_Points.Count; i++)
                m_Points[i].Sprite = i < (int)value ? m_On : m_Off;
        }
    }
}
