/*
 * Mirrors the room in dictionaries, changed by the messages that a subclass hands to
 * ProcessRecievedMsg. Messages are told apart by type or state code; a MethodMessage holds a
 * packed call, which Run executes on this object, for instance ProcessMoveAndFire. Guns are found
 * by player name and bullets by number, and adding one that is already listed does nothing. The
 * subclass makes the objects and shows the texts. Since handling a message changes scene objects,
 * it belongs in the frame's update, where LumoBehaviour does it.
 */
using KXFrameWork.Demo.Lumo.SharedData;

namespace KXFrameWork.Demo.Lumo.Client;

/// <summary>The field as the room tells it: who is there, and what flies.</summary>
public abstract class LumoBehaviourCore : Engine.Component
{
    private const float BulletAlpha = 0.8f;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("LumoCore");

    private readonly Dictionary<string, Gun> guns = [];
    private readonly Dictionary<int, Bullet> bullets = [];
    /// <summary>
    /// Kept when a player quits or a new round begins, so whoever comes back under the same name
    /// has his old colour.
    /// </summary>
    private readonly Dictionary<string, Color> colors = [];

    protected LumoBehaviourCore() => TimeHDemoOnly = new(this);

    /// <summary>For the room's packed calls, as their path has it.</summary>
    public TimeHolder TimeHDemoOnly { get; }

    /// <summary>
    /// A live view, not a copy: it changes with the next message.
    /// </summary>
    public IReadOnlyDictionary<string, Gun> Guns => guns;
    public IReadOnlyDictionary<int, Bullet> Bullets => bullets;

    /// <summary>The one who plays here.</summary>
    protected abstract Gun ZhuJue { get; }

    protected abstract Gun InstantiateGun(string id);
    protected abstract Bullet InstantiateBullet();
    protected abstract void RefreshPlayerText(string text);
    protected abstract void ScreenLog(string info);

    /// <param name="timeLeft">In milliseconds.</param>
    protected abstract void UpdateTimeText(int timeLeft);

    protected override void OnWake() => DorrinContext.Default.AddAssemblies(nameof(LumoBehaviourCore), typeof(GamePlayer).Assembly);

    /// <summary>The room calls it for each step, with the bullet if there was a shot.</summary>
    [KXSMethod]
    public void ProcessMoveAndFire(GamePlayer player, BulletInstance? bullet)
    {
        // Unknown players are skipped together with their shot; they have to come in by a join or
        // a sync first.
        if (!guns.TryGetValue(player.Name!, out var gun))
            return;
        Place(gun, player);
        // The room's bullet gives just the number here; start and direction are those of the
        // player after his step.
        if (bullet is not null)
            AddBullet(new() { id = bullet.id, ownerName = player.Name, dx = player.dx, dy = player.dy, x = player.x, y = player.y });
    }

    protected void ProcessRecievedMsg(GameMessage message)
    {
        // The cases are tried from the top, so a message with missing contents falls through to
        // the state codes, and one that fits nothing is ignored.
        switch (message)
        {
            case MethodMessage { Data: { } call }:
                Run(call);
                break;
            case GamePlayerMessage { player: { } player }:
                OnPlayer(message.stateCode, player);
                break;
            // The bullet explodes only if the target is known. The health is the room's new value,
            // not a loss to subtract.
            case HitMessage { target: { } target, bullet: var bullet } when guns.TryGetValue(target.Name!, out var gun):
                gun.SetHp(target.hp);
                if (bullet is not null && bullets.TryGetValue(bullet.id, out var hit))
                    hit.Explord();
                break;
            case DieMessage { player: { } victim } die:
                ScreenLog($"{die.bullet?.ownerName} 杀死 {victim.Name}");
                // Both counts are taken over before the text is built below, so the list shows
                // this kill. A death without a killer is allowed.
                SyncKillAndDead(victim);
                SyncKillAndDead(die.killer);
                if (guns.TryGetValue(victim.Name!, out var fallen))
                {
                    Place(fallen, victim);
                    fallen.SetHp(victim.hp);
                }
                RefreshPlayerTextInner();
                break;
            case SyncMessage sync:
                // Players come before bullets, because AddBullet takes its colour from the owner's
                // gun and would fall back to white. Known players keep their health and place,
                // since a sync adds but does not update.
                sync.players?.ForEach(AddGun);
                sync.bullets?.ForEach(AddBullet);
                RefreshPlayerTextInner();
                UpdateTimeText(sync.timeleft);
                break;
            case { stateCode: MsgCode.NEW_ROUND }:
                BeginRound();
                break;
            case { stateCode: MsgCode.MOVE_AND_FIRE }:
                throw new InvalidOperationException("MW程序编写错误。 MsgCode.MOVE_AND_FIRE 不应该发送给客户端");
            case { stateCode: MsgCode.SYNC_TIME }:
                throw new InvalidOperationException("MW程序编写错误。 MsgCode.SYNC_TIME不应该发送给客户端");
        }
    }

    private void SyncKillAndDead(GamePlayer? player)
    {
        // The room sends totals, which replace the old numbers, so a repeated message does not
        // count twice.
        if (player?.Name is { } name && guns.TryGetValue(name, out var gun))
            (gun.killed, gun.dead) = (player.killed, player.dead);
    }

    private static void Place(Gun gun, GamePlayer player)
    {
        gun.SetPosition(player.x, player.y);
        gun.SetRotation(player.dx, player.dy);
    }

    private void OnPlayer(int code, GamePlayer player)
    {
        var name = player.Name!;
        switch (code)
        {
            case MsgCode.USER_JOIN:
                logger.Info("on user join, id={0}", name);
                ScreenLog(name + " 来了");
                AddGun(player);
                RefreshPlayerTextInner();
                break;
            // An update for somebody unknown is dropped; it does not add him.
            case MsgCode.USER_STATE_UPDATE when guns.TryGetValue(name, out var gun):
                Place(gun, player);
                break;
            case MsgCode.USER_QUIT:
                logger.Info("on player quit, id={0}", name);
                ScreenLog(name + " 退出游戏");
                if (guns.Remove(name, out var gone))
                    gone.Owner.Destroy();
                RefreshPlayerTextInner();
                break;
        }
    }

    private void AddGun(GamePlayer player)
    {
        var name = player.Name!;
        if (guns.ContainsKey(name))
            return;
        // The subclass may hand back a gun that has been used before, so name, health, place and
        // colour are set anew.
        var gun = guns[name] = InstantiateGun(name);
        gun.SetName(name);
        gun.SetHp(player.hp);
        Place(gun, player);
        // A player keeps his colour, whatever a later round would give him.
        if (!colors.TryGetValue(name, out var color))
            colors[name] = color = new(player.r, player.g, player.b);
        gun.SetColor(color);
    }

    private void AddBullet(BulletInstance bullet)
    {
        // The same bullet can come with a step and again with a sync; the number tells that it is
        // flying already.
        if (bullets.ContainsKey(bullet.id))
            return;
        var made = bullets[bullet.id] = InstantiateBullet();
        // The bullet takes itself off the list when it explodes or leaves the field, so no message
        // is needed for one that flies out.
        made.Set(bullet.dx, bullet.dy, bullet.x, bullet.y, id => bullets.Remove(id), bullet.id);
        made.SetColor((guns.GetValueOrDefault(bullet.ownerName ?? "")?.GetColor() ?? Color.White).WithAlpha(BulletAlpha));
    }

    private void BeginRound()
    {
        ScreenLog("新一轮开始..");
        // The player's own gun belongs to the scene and is handed out again in the next round, so
        // it must outlive this one. The others are made anew when the room names them.
        foreach (var gun in guns.Values.Where(one => one != ZhuJue))
            gun.Owner.Destroy();
        guns.Clear();
        // Destroyed directly, without the callback, which would remove entries from the dictionary
        // during this loop.
        foreach (var bullet in bullets.Values)
            bullet.Owner.Destroy();
        bullets.Clear();
        ZhuJue.killed = ZhuJue.dead = 0;
    }

    /// <summary>The room may only call what has a mark.</summary>
    private void Run(byte[] call)
    {
        var answer = PackedMethodExecutor.Invoke(call, this);
        // By now the method has run; a result is reported as an error because nothing is sent back
        // to the room.
        if (answer.Result.HasValue)
            Mini.Error("方法[{0}]不是void", answer.Runner);
        // A failed call is logged and the loop over the messages goes on.
        if (answer.Code != ErrorCode.Success)
            Mini.Error("房间收到的方法[{0}]调用失败 {1} {2}", answer.Runner, answer.Code, answer.Text);
    }

    /// <summary>
    /// One line for each listed gun, rebuilt in full each time, so a player who quit disappears
    /// from it and an empty field gives an empty text.
    /// </summary>
    private void RefreshPlayerTextInner() => RefreshPlayerText(string.Concat(guns.Select(static one =>
        $"{one.Key} KILL:<color=yellow>{one.Value.killed}</color> DEAD:<color=red>{one.Value.dead}</color>\n")));

    public sealed class TimeHolder(LumoBehaviourCore core)
    {
        /// <summary>
        /// A packed call reaches this through the property TimeHDemoOnly; it ends in the same
        /// UpdateTimeText that a sync uses.
        /// </summary>
        [KXSMethod] public void Update(int timeLeft) => core.UpdateTimeText(timeLeft);
    }
}
