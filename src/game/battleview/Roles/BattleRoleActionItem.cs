namespace K7.BattleGUI;

/// <summary>Shows for a moment what a fighter does, and what he will do next.</summary>
public sealed class BattleRoleActionItem : Component
{
    public const string CARD_RESOURCE_PATH = "Assets/BuildSource/CardCover";

    private const float SHOW_TIME_MIN = 1;

    private float showTimer;

    public Image m_RoleHead = null!;
    public Label m_ExecutingActoinText = null!;
    public Label m_WaittingActoinText = null!;

    /// <summary>Begins for a role. The item hides in the next frame, unless there is something to tell.</summary>
    public void Init(string roleKey)
    {
        showTimer = 0;
        LoadHead(roleKey).CatchAndLog();
    }

    public void RefreshExecutingAction(string info) => Show(m_ExecutingActoinText, info);
    public void RefreshWaittingActions(string info) => Show(m_WaittingActoinText, info);
    public void Hide() => Owner.Active = false;

    protected override void OnUpdate()
    {
        showTimer -= World.Time.Delta;
        if (showTimer <= 0)
            Hide();
    }

    private void Show(Label label, string info)
    {
        label.Text = info;
        showTimer = SHOW_TIME_MIN;
        Owner.Active = true;
    }

    private async Task LoadHead(string roleKey)
    {
        var head = await World.Assets.GetAsync<Sprite>($"{CARD_RESOURCE_PATH}/{roleKey}.png");
        if (this.IsGone())
            return;
        m_RoleHead.Sprite = head;
        m_RoleHead.Owner.Active = head is not null;
    }
}

/// <summary>Marks the place where <see cref="BattleRoleActionItem"/>s lie.</summary>
public sealed class BattleRoleActionInfoPanel : Component;
