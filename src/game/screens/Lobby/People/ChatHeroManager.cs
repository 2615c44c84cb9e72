namespace QinglanValley;

/// <summary>Decides which of the player's heroes are to be met in the lobby, anew after each talk.</summary>
public sealed class ChatHeroManager : Component
{
    /// <summary>Who may come.</summary>
    public ChatHeroSettings _chatSettings = null!;

    /// <summary>The places, as they stand in the scene.</summary>
    private List<ChatHero> _chatHeros = [];

    public void DoRefreshChats()
    {
        foreach (var place in _chatHeros)
            place.Owner.Active = false;
        if (GameHostApiCtrl.Current?.Root is not { } player)
            return;
        var met = new HashSet<string>();
        var present = _chatSettings.Heroes.Where(hero =>
            hero.Condition?.Invoke() != false && player.HasCard(hero.HeroKey) && ToolsShared.ProbabilityTest(hero.Prob)).ToList();
        foreach (var place in present.GroupBy(hero => hero.PosIndex))
        {
            var hero = ToolsShared.GetRandomElement<ChatHeroSetting>(place.ToList())!;
            if (met.Add(hero.HeroKey))
                _chatHeros[place.Key].Bind(hero);
        }
    }

    protected override void OnStart()
    {
        _chatHeros = World.Scenes.All<ChatHero>();
        DoRefreshChats();
    }
}
