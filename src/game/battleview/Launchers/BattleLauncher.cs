using K7.Battle.FakeBattleServer;
using K7.BattleSystem;
using K7.BattleSystem.ServerShared;
using QinglanValley;

namespace K7.BattleGUI;

/// <summary>Starts battles from a scene, without a player or the rest of the game.</summary>
[Engine.OwnContent]
public abstract class BattleLauncher : Component
{
    protected const string Field = "Level01_Mansion";

    private const string FieldScenes = "Assets/Scenes/BattleScenes/", Screen = "Assets/Scenes/ABScenes/BattleScene", Music = "Assets/BuildSource/Audios/musics/";

    /// <summary>Without one, battles have their usual seats and rage.</summary>
    [NotAuthored]
    public BattleConfigAsset? m_ConfigAsset { get; set; }

    public abstract void StartBattle();

    /// <summary>Puts another field into the world, without a battle.</summary>
    protected async Task LoadField(string name) => await World.Scenes.Load(FieldScenes + name, add: true);

    protected async Task LoadScreen() => await World.Scenes.Load(Screen, add: true);

    /// <summary>The battle screen, with both teams.</summary>
    protected BattleView Prepare(ClientTeamInfo left, ClientTeamInfo right)
    {
        var screen = BattleView.I!;
        screen.InitPanels();
        screen.CreateTeam(left, right);
        screen.SetBattleConfig(m_ConfigAsset);
        return screen;
    }

    /// <summary>The battle screen with both teams, where nobody has fought before.</summary>
    protected BattleView PrepareAnew(ClientTeamInfo left, ClientTeamInfo right)
    {
        FakeLogicV2.Instance.Init();
        return Prepare(left, right);
    }

    protected void PlayMusic(string piece)
    {
        if (World.Assets.Get<AudioClip>(Music + piece) is { } clip)
            AudioManager.Instance?.PlayBGM(clip, 0, false);
    }
}

/// <summary>The battle of one row, which says who fights and where.</summary>
public sealed class BattleTutorialBooster : BattleLauncher
{
    public string m_BattleFieldKey = "测试战斗";

    public static string GetRandomBattleBGM()
    {
        var pieces = BattleAudioManager.Instance.GetBattleMusics();
        return pieces[Random.Shared.Next(pieces.Count)];
    }

    public override void StartBattle() => Begin().CatchAndLog();

    protected override void OnStart()
    {
        StartBattle();
        PlayMusic(GetRandomBattleBGM());
    }

    private async Task Begin()
    {
        var row = KXFrameWork.ConfigTable.ConfigTable.Get<RV58.Bean.BattleFieldDataBean>(m_BattleFieldKey)
            ?? throw new InvalidOperationException($"There is no battle {m_BattleFieldKey}");
        // Fields that nobody has painted yet look like the usual one.
        await LoadField(World.Assets.Keys.Contains($"Assets/Scenes/BattleScenes/{row.Scene}.scene") ? row.Scene! : Field);
        await LoadScreen();
        await PrepareAnew(new() { TeamId = 0 }, new() { TeamId = 1 }).StartBattle(m_BattleFieldKey, "");
    }
}

/// <summary>The battle that tests itself, on a battle screen that is open.</summary>
public sealed class BattleUnitTestBooster : BattleLauncher
{
    public override void StartBattle()
    {
        BattleView.I!.SetBattleConfig(m_ConfigAsset);
        BattleView.I.StartBattleUnitTest().CatchAndLog();
    }

    protected override void OnStart() => StartBattle();
}
