using RV58.Roguelike;

namespace QinglanValley;

/// <summary>The formation of a journey. It belongs to the journey, with cards and levels of its own, and is saved with it.</summary>
public sealed class RoguelikeDeckPanel : FormationPanel
{
    private FakeRoguelikeRuntimeData run = new();

    /// <summary>The journey whose formation is shown.</summary>
    public FakeRoguelikeRuntimeData? Run => run;

    /// <summary>Shows the formation of this journey, and changes it there.</summary>
    public void ShowTeam(FakeRoguelikeRuntimeData run)
    {
        this.run = run;
        RefreshForm();
        RefreshCardList();
    }

    protected override void OnSpawn()
    {
        m_BackButton.Clicked = Close;
        ShowTeam(run);
    }

    protected override IReadOnlyList<string> InForm(CardType type) => Team(type);

    protected override IEnumerable<string> Available(CardType type) => Levels(type).Keys;

    protected override DeckCard? Describe(string key, CardType type, bool isInForm)
    {
        var level = Levels(type).GetValueOrDefault(key);
        var name = type == CardType.Role ? BattleAssetLoader.Get<RoleAsset>(key)?.Name : BattleAssetLoader.Get<CardAsset>(key)?.Name;
        return new(key, type, name ?? "", "R", $"{level}", RageCost.Of(key, type, level));
    }

    protected override Task Change(string key, OperationType opType, CardType type)
    {
        if (opType == OperationType.Add)
            Team(type).Add(key);
        else
            Team(type).Remove(key);
        return Task.CompletedTask;
    }

    protected override void ShowInfo(string key, CardType type)
    {
        if (type == CardType.Role)
            UITools.ShowRoguelikeRoleInfo(key);
        else
            UITools.ShowRoguelikeSkillInfo(key);
    }

    private List<string> Team(CardType type) => type == CardType.Role ? run.CurRoleCards : run.CurSkillCards;

    private Dictionary<string, int> Levels(CardType type) => type == CardType.Role ? run.RoleCards : run.SkillCards;
}
