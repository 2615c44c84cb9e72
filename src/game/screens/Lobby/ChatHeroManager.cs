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

/// <summary>A place in the lobby where one of the player's heroes can stand. A click begins a talk.</summary>
public sealed class ChatHero : Component
{
    public Image HeroIcon = null!;

    public void Bind(ChatHeroSetting setting)
    {
        Owner.Active = true;
        var key = GameHostApiCtrl.Current!.Root!.GetHeroByKey(setting.HeroKey)!.Key;
        HeroIcon.Sprite = World.Current.Assets.Get<Sprite>($"Assets/BuildSource/CardCover/{key}/{key}_头像.png");
        Get<Button>()!.Clicked = () => LuaExecutor.ExecuteLuaFileSimple(
            $"chat_heros/{setting.LuaFile}", () => World.Current.Scenes.All<ChatHeroManager>().FirstOrDefault()?.DoRefreshChats());
    }
}

/// <summary>Who may be met in the lobby.</summary>
public sealed class ChatHeroSettings : Asset
{
    public List<ChatHeroSetting> Heroes { get; set; } = [];
}

/// <summary>A hero who may stand somewhere in the lobby and talk. Only players who have him meet him.</summary>
public sealed class ChatHeroSetting
{
    [NamedIn("hero")] public string HeroKey { get; set; } = "";

    /// <summary>What he says: a script among those of the heroes in the lobby.</summary>
    [NamedIn("*/lua/chat_heros/*")] public string LuaFile { get; set; } = "";

    /// <summary>None is always fulfilled.</summary>
    [NotAuthored]
    public Func<bool>? Condition { get; set; }

    /// <summary>1 is always.</summary>
    public float Prob { get; set; } = 1;

    /// <summary>Where he stands.</summary>
    public int PosIndex { get; set; }
}
