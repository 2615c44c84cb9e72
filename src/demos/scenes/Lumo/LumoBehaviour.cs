/*
 * Joins the local input to the room: OnStart connects, and OnUpdate first handles the queued
 * messages and then sends one step, from the joystick, towards the nearest rival or at random.
 * LumoBehaviourCore interprets the messages and calls back here to make guns and bullets and to
 * show texts. The player's position is not changed here; it follows from what the room reports.
 * Extra random players are clients of their own, kept in npcClients, and quit with the scene.
 */
using KXFrameWork.Basalt;
using KXFrameWork.Demo.Lumo.SharedData;
using KXFrameWork.RoomService;

namespace KXFrameWork.Demo.Lumo.Client;

/// <summary>The scene of the shooter: it steers one player and shows all.</summary>
public sealed class LumoBehaviour : LumoBehaviourCore
{
    private const float NoticeSeconds = 5;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Lumo");

    private readonly Dictionary<string, LumoClientAbstract> npcClients = [];
    private readonly RandomMoveHelper helper = new();
    private readonly Queue<string> lines = [];
    private uint displayName;

    public Transform gamerParent = null!;
    public Gun gamerTemplate = null!;
    public Bullet bulletTemplate = null!;
    public Gun zhujue = null!;
    public Joystick joyStick = null!;
    public Label playerText = null!;
    public Label infoText = null!;
    public Label timeText = null!;
    public Label netStatusText = null!;
    public Toggle autoRunToggle = null!;

    [NotAuthored] public LumoClientWithQueue? GameClient { get; private set; }

    protected override Gun ZhuJue => zhujue;

    private static string NickName => BasaltClientConfig.UserNickName ?? ConstSettings.DefaultName;
    private static RoomEndPoint Room =>
        BasaltClientConfig.TheRoom?.RoomEndPoint ?? throw new InvalidOperationException("BasaltClientConfig.TheRoom is set on the way from the start scene");

    public void Quit() => GameClient?.Quit();

    // For buttons.
    public void AddNPC() => SpawnClientTest(1);
    public void RemoveNPC() => KillClientTest(1);

    /// <summary>The platform plays him.</summary>
    public void SpawnNPCRemote() => NPCUtils.SpawnNPCRemote().ToPromise().Catch(error =>
    {
        // An error with a text for the user is just shown; one without is logged in full and shown
        // as unknown.
        var text = error.GetUserMessage();
        if (text is null)
            logger.Error(error, "启动远程NPC失败");
        Notice(text ?? "启动远程NPC失败：发生未知错误");
    });

    /// <summary>More players, who walk at random.</summary>
    public void SpawnClientTest(int count)
    {
        for (var i = 0; i < count; i++)
        {
            // The name is the key here and in the room's messages, so a piece of a GUID keeps the
            // extra players apart.
            var id = "NPCPlayer:" + Guid.NewGuid().ToString()[..8];
            npcClients[id] = new LumoNPCClient(id, this).Connect(Room, displayName++);
        }
    }

    public void KillClientTest(int count)
    {
        // The list is made before anything is removed, so the dictionary does not change under the
        // enumeration. A count above the number of clients removes them all.
        foreach (var (id, client) in npcClients.Take(count).ToList())
        {
            client.Quit();
            npcClients.Remove(id);
        }
    }

    protected override void OnStart()
    {
        // Stored before Connect, so that a callback which comes early finds the client.
        GameClient = new(NickName, OnDisconnected);
        GameClient.Connect(Room, (uint)BasaltClientConfig.UserId);
        ShowTraffic().Forget();
    }

    protected override void OnUpdate()
    {
        if (World.Input.WasPressed(Key.Escape))
        {
            Quit();
            return;
        }
        // Without a living link there is nobody to send steps to, and messages still in the queue
        // stay unhandled.
        if (GameClient?.PlayerLink is not { } link || link.Status.IsDead())
            return;
        // Messages come in on the link's threads; taking them from the queue here keeps changes to
        // the scene in the frame's update.
        GameClient.MsgQueue.Switch();
        while (!GameClient.MsgQueue.Empty())
            ProcessRecievedMsg(GameClient.MsgQueue.Dequeue());
        if (!autoRunToggle.IsOn)
            Walk(joyStick.Direction);
        // Who stands right on his rival has no way to go, and only those who move shoot.
        else if (FindNearstGun() is { Length: > 0 } way)
            Walk(way);
        else
            helper.Next((dx, dy) => Step(new(dx, dy)));
    }

    protected override void OnDestroyed()
    {
        // Quitting may lead to OnDisconnected after the scene is gone, which is why that method
        // asks IsGone first.
        Quit();
        KillClientTest(npcClients.Count);
    }

    protected override Gun InstantiateGun(string id)
    {
        // The player's own gun is already in the scene and is used again in each round, so it is
        // not made from the template. The names must match exactly for that.
        if (id == NickName)
            return zhujue;
        var gun = gamerTemplate.Instantiate(gamerParent);
        gun.Owner.Name = id;
        gun.Owner.Active = true;
        return gun;
    }

    protected override Bullet InstantiateBullet()
    {
        var bullet = bulletTemplate.Instantiate(gamerParent);
        bullet.Owner.Active = true;
        return bullet;
    }

    protected override void RefreshPlayerText(string text) => playerText.Text = text;
    /// <summary>
    /// Whole seconds, rounded down: 59_999 shows as 59, and 999 as 0.
    /// </summary>
    protected override void UpdateTimeText(int timeLeft) => timeText.Text = $"还有 [{timeLeft / 1000}] 秒";

    protected override void ScreenLog(string info)
    {
        lines.Enqueue(info);
        if (lines.Count > ConstSettings.InfoMaxLines)
            lines.Dequeue();
        // The queue drops its oldest line beyond InfoMaxLines; turned round, the newest stands on
        // top.
        infoText.Text = string.Join('\n', lines.Reverse());
    }

    /// <summary>
    /// Longer ways are cut to length 1, so (3, 4) becomes (0.6, 0.8), while a joystick pushed
    /// halfway keeps half the speed. Random steps go to Step directly, without MoveSpeed.
    /// </summary>
    private void Walk(Vector2 way) => Step((way.Length > 1 ? way.Normalized : way) * ConstSettings.MoveSpeed);

    private void Step(Vector2 step)
    {
        zhujue.SetRotation(step.x, step.y);
        // The turn shows at once, but this merely asks the room for the step; the gun moves when
        // ProcessMoveAndFire comes back.
        GameClient!.MoveTo(step.x, step.y);
    }

    /// <summary>The way to the nearest of the others.</summary>
    private Vector2? FindNearstGun() => Guns.Values.Where(one => one != zhujue).MinBy(zhujue.Distance) is { } nearest
        ? nearest.Transform.LocalPosition - zhujue.Transform.LocalPosition is var way ? new(way.x, way.y) : null
        : null;

    private static void Notice(string text) => ScreenLabel.SafeI?.Show(text, Color.Red, NoticeSeconds);

    private void OnDisconnected(bool quit, bool refused)
    {
        if (this.IsGone())
            return;
        // A quit of one's own comes before a refusal, and whatever is neither counts as a broken
        // connection.
        Notice(quit ? "Vurev已退出" : refused ? "房间已满" : "连接中断，请重新登录");
        logger.Info("加载主界面。");
        BasaltClientConfig.OnGameExit?.Invoke(GameClient!.PlayerLink!);
    }

    private async Task ShowTraffic()
    {
        while (!this.IsGone())
        {
            // The figures need the KCP engine behind the link; without it the label keeps its last
            // text. Bytes are divided by 1024, so 2560 shows as 2.5.
            if (GameClient?.PlayerLink is { DebugInfo: var info, Secret: KCPLib engine })
                netStatusText.Text = "In [{0:0.0}K/S] Out [{1:0.0}K/S] SRTT [{2}]".f(
                    info.RAWRecvBandwidth.SizeLastSecond / 1024f, info.RAWSendBandwidth.SizeLastSecond / 1024f, engine.SRTT);
            // Gives control back between two readings; without it the loop would hold up the game.
            await Frame.Wait(1);
        }
    }
}
