using Engine;
using K7.BattleSystem;
using K7.BattleSystem.ServerShared;
using KXFrameWork.Rpc;
using RV58.Server.Shared;

namespace K7.BattleGUI;

/// <summary>
/// What a seeded battle of four against four with summons told its screen, told again: all that happened between two syncs
/// comes with the second one. Nothing of it depends on how fast this machine is.
/// </summary>
internal sealed class RecordedBattle : IBattleAgentV2
{
    /// <summary>As in the game: the field is seen before the first blow, and told about in this rhythm.</summary>
    private const float Countdown = 3, SyncSeconds = 0.04f;

    private readonly List<byte[][]> syncs = [];
    private float time = SyncSeconds;
    private int told;

    public RecordedBattle(int seed, float mostSeconds = 120)
    {
        var field = World.Current.Assets.Get<TextAsset>("Assets/BuildSource/Battle/BattleBox/BattleTest_BattleBox.yaml")!.Text;
        var battle = new BattleRunner(
            BattleFieldRule.Read(field).ToCells(), Team(0, "shi_pan", "wen_sheng", "mo_zhezhi", "lu_xiaoman"),
            Team(1, "yan_zhu", "pei_jiujin", "duan_bei", "ji_hanyan"), "BattlePvp", null, seed, watched: true);
        var calls = battle.Task.ClientMsgQueue;
        do
        {
            var news = new List<byte[]>();
            for (calls.Switch(); !calls.Empty();)
                news.Add(calls.Dequeue());
            syncs.Add([.. news]);
        }
        while (syncs.Count * SyncSeconds < mostSeconds && battle.Step() && battle.Step());
    }

    /// <summary>The first blow may fall.</summary>
    public bool HasBegun => told > 1;

    public bool IsOver => told == syncs.Count || BattleView.I is { WinTeamId: >= 0 };

    /// <summary>The battle told something in this frame.</summary>
    public bool HasNews { get; private set; }

    /// <summary>Opens the battle's scenes, in which it begins with the next frame.</summary>
    public BattleView Show(World world)
    {
        _ = world.Scenes.Load("Assets/Scenes/BattleScenes/Level01_Mansion").Result;
        _ = world.Scenes.Load("Assets/Scenes/ABScenes/BattleScene", add: true).Result;
        var screen = BattleView.I!;
        screen.SetPvpServer(this);
        world.Complete(screen.StartBattle("", null));
        return screen;
    }

    public void Update()
    {
        HasNews = false;
        for (time += World.Current.Time.UnscaledDelta; time >= SyncSeconds && told < syncs.Count; time -= SyncSeconds)
        {
            HasNews = true;
            foreach (var call in syncs[told])
                PackedMethodExecutor.Invoke(call, BattleView.I!);
            if (told++ == 0)
                time = -Countdown;
        }
    }

    public void SendPackedMethod(byte[] data) { }
    public bool IsConnected() => true;
    public void Quit() { }
    public void InitRoom(RoomInfo info, RoomPlayerInfo pInfo) { }

    public Task StartBattle(string bfKey, int battleType, ClientTeamInfo? leftTeamInfo, ClientTeamInfo? rightTeamInfo, string? param) => Task.CompletedTask;

    private static ClientTeamInfo Team(int id, params string[] heroes) => new()
    {
        TeamId = id,
        IsAI = true,
        TeamLevel = 10,
        Roles = [.. heroes.Select(static hero => new ClientRoleInfo(hero, 10))],
        Cards = [.. new[] { "huichun", "muren", "polu", "gunshi" }.Select(static card => new ClientCardInfo(card, 10))],
    };
}
