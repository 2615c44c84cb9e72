/*
 * Shows the player's score and ranked formation while a match is sought. OnSpawn fills the slots
 * and starts loading the score; both buttons go through Stop, which ends the search on the host
 * before the window closes.
 */
namespace QinglanValley;

/// <summary>Waits for an opponent, with the formation that will meet him.</summary>
public sealed class MatchingPanel : UIWindow, IDisposable
{
    private const string _synchroOrbItemPath = "Items/SynchroOrbItem";

    public Label m_Text = null!;
    public Label m_RankScore = null!;
    public Button m_CancelButton = null!;
    public Button m_BuildButton = null!;
    public DeckSlotUI[] m_RoleCardList = null!;
    public DeckSlotUI[] m_SkillCardList = null!;
    public Transform m_OrbRoot = null!;
    public Label m_OrbText = null!;

    private static GameHostApi Host => GameHostApiCtrl.Current!;

    /// <summary>
    /// Only closes the window. Unlike Stop, it does not tell the host to end the search.
    /// </summary>
    public void Dispose() => Close();

    protected override void OnSpawn()
    {
        m_CancelButton.BindButton(() => UITools.BlockUIConnectTask(Stop));
        m_BuildButton.BindButton(() => UITools.BlockUIConnectTask(async () =>
        {
            // The search ends before the deck opens, so the formation is not edited while an
            // opponent is still sought.
            await Stop();
            UIManager.Instance.ShowWindow<DeckPanel>();
        }));
        // Not awaited: the formation appears at once and the score follows.
        ShowScore().CatchAndLog();

        var player = Host.Root!;
        var form = player.SelectedRankTeamIndex;
        var orb = player.GetEquippedSynchroOrbByTeamIndex(form);
        Fill(m_RoleCardList, player.GetDeckRoleCards(form), CardType.Role);
        Fill(m_SkillCardList, player.GetDeckSkillCards(form), CardType.Skill);
        UIManager.CreatePrefabInstance<SynchroOrbItemUI>(UIManager.TemplateOf(_synchroOrbItemPath), m_OrbRoot)!.BindInstance(orb, null);
        m_OrbText.Text = orb is null ? "" : OrbTexts.Summary(orb);

        void Fill(DeckSlotUI[] slots, string[] keys, CardType type)
        {
            for (var i = 0; i < slots.Length; i++)
            {
                // A bonus of 2 shows as "+2", none as no text. Slots beyond the keys are emptied.
                var bonus = i < keys.Length ? orb?.GetAmplifyCardValue(keys[i]) ?? 0 : 0;
                slots[i].Show(i < keys.Length ? DeckCard.Of(player, keys[i], type, bonus > 0 ? $"+{bonus}" : "") : null);
            }
        }
    }

    /// <summary>
    /// The remainder gives no, one or two dots in turn: second 7 shows one.
    /// </summary>
    protected override void OnUpdate() => m_Text.Text = "匹配中" + new string('.', (int)Time.UnscaledNow % 3);

    private async Task Stop()
    {
        await Host.StopMatch();
        Close();
    }

    private async Task ShowScore()
    {
        var user = await Host.GetOrCreateRankUser();
        // The window may be gone before the answer comes.
        if (!IsDestroyed)
            m_RankScore.Text = $"当前论剑分\n{user.Score}";
    }
}
