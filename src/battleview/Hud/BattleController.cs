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

    protected override void OnStart() => Camera.Main?.Stack.Add(m_CardUICamera);
}
