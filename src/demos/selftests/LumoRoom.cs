/*
 * Keeps the whole game in one place: link callbacks and a 20 ms timer change players and bullets
 * under a single lock. Changes run inside Do, which holds the lock, lets the change put messages
 * in the outbox, packs them for each player and sends them once the lock is free. Private methods
 * such as Join, Hit and Sync take no lock, so they rely on being called from within Do. A client's
 * message comes in through Receive, and a move goes on through LumoPlayer to Move and Fire; Tick
 * then flies the bullets and runs the rounds.
 */
using System.Text;
using KXFrameWork.Demo.Lumo.SharedData;
using KXFrameWork.Net;
using RoomPeer;

namespace SelfTests.Lumo;

/// <summary>
/// The room of the shooter. It moves players as they wish, fires for those who move, and tells everybody what happened.
/// </summary>
public sealed class LumoRoom : IRoom, IDisposable
{
    private const int MostPlayers = 5, TickMilliseconds = 20, Damage = 10;

    /// <summary>Five players in a row are easy to tell apart.</summary>
    private const float HueStep = 0.4f;

    /// <summary>
    /// Guards players, bullets, outbox, joined, random and roundEnds.
    /// </summary>
    private readonly Lock gate = new();
    private readonly Dictionary<RoomPlayer, LumoPlayer> players = [];
    private readonly List<BulletInstance> bullets = [];
    /// <summary>
    /// To is null for everybody. Messages are objects until Do packs them at its end, so whatever
    /// changes later within the same Do has to be cloned when it is added.
    /// </summary>
    private readonly List<(RoomPlayer? To, GameMessage Message)> outbox = [];
    private readonly Random random = new();
    private readonly Timer timer;
    /// <summary>
    /// Counts up for good, also when players leave, so that newcomers go on through the colours.
    /// </summary>
    private int joined;
    private long roundEnds = Environment.TickCount64 + ConstSettings.RoundTime;

    /// <summary>
    /// Ticks may overlap when one takes longer than 20 ms; the lock in Do makes them take turns.
    /// </summary>
    public LumoRoom() => timer = new(_ => Do(Tick), null, TickMilliseconds, TickMilliseconds);

    /// <summary>The names of those who joined.</summary>
    public List<string> Names
    {
        get
        {
            lock (gate)
                return [.. players.Values.Select(static one => one.State?.Name).OfType<string>()];
        }
    }

    /// <summary>
    /// Milliseconds, and 0 rather than negative once the round is over, which is what Tick checks
    /// for.
    /// </summary>
    private int TimeLeft => (int)Math.Max(0, roundEnds - Environment.TickCount64);

    public void Dispose() => timer.Dispose();

    bool IRoom.Accept(RoomPlayer player, HandShake1Data handShake, out byte[] reply)
    {
        lock (gate)
        {
            // Those who haven't said their name yet take a place too, as they are in players from
            // here on.
            var free = players.Count < MostPlayers;
            reply = free ? [] : Encoding.UTF8.GetBytes("房间已满");
            if (free)
                players[player] = new(this);
            return free;
        }
    }

    void IRoom.Receive(RoomPlayer player, ReadOnlySpan<byte> message)
    {
        // A lambda can't capture a span, so the message is read before Do, which also keeps the
        // parsing out of the lock.
        var received = DirectProtoBufTools.Deserialize<GameMessage>(message.ToArray());
        Do(() =>
        {
            // Messages may still arrive from one who has already quit.
            if (!players.TryGetValue(player, out var known))
                return;
            switch (received)
            {
                // Joining works once: with a State already set, or with an empty name, this case
                // doesn't match.
                case ClientJoinMessage { id: { Length: > 0 } name } when known.State is null:
                    Join(player, known, name);
                    break;
                case ClientMoveMessage move:
                    known.MoveAndFire_MT("", move.dx, move.dy);
                    break;
                case MethodMessage { Data: { } call }:
                    // Only what has a mark can be called, and only for the player himself.
                    PackedMethodExecutor.Invoke(call, known);
                    break;
                // Quitting has no class of its own, so the code alone tells.
                case { stateCode: MsgCode.CLIENT_QUIT }:
                    Leave(player);
                    break;
            }
        });
    }

    /// <summary>
    /// After a CLIENT_QUIT the player is gone from the dictionary already, and Leave then does
    /// nothing.
    /// </summary>
    void IRoom.Left(RoomPlayer player) => Do(() => Leave(player));

    internal void Move(LumoPlayer player, float dx, float dy)
    {
        // Math.Clamp lets NaN through, and a NaN would stick in the position, so such steps are
        // dropped before the clamping.
        if (player.State is not { } state || !float.IsFinite(dx) || !float.IsFinite(dy))
            return;
        // 1.5 * 2 = 3 for each axis: a step of (5, 1) becomes (3, 1).
        var fastest = ConstSettings.MoveSpeed * 2;
        (dx, dy) = (Math.Clamp(dx, -fastest, fastest), Math.Clamp(dy, -fastest, fastest));
        // Standing still neither fires nor is told to anybody; Fire divides by the length of the
        // step, so it mustn't be zero.
        if (dx == 0 && dy == 0)
            return;
        (state.dx, state.dy) = (dx, dy);
        // Only the position stops at the border; dx and dy stay as asked, so one who pushes
        // against a wall still fires towards it.
        state.x = Math.Clamp(state.x + dx, ConstSettings.MinX, ConstSettings.MaxX);
        state.y = Math.Clamp(state.y + dy, ConstSettings.MinY, ConstSettings.MaxY);
        // The bullet is null when the last shot was too recent; the move is told all the same.
        // Tell packs its arguments at once, so no clones are needed here.
        Tell("this.ProcessMoveAndFire", state, Fire(player, state));
    }

    private BulletInstance? Fire(LumoPlayer player, GamePlayer state)
    {
        if (Environment.TickCount64 - player.LastShot < ConstSettings.MinFireInterval)
            return null;
        player.LastShot = Environment.TickCount64;
        // Stretches the step to the bullet's speed, whatever its length: (3, 3) is 4.24 long, 10 /
        // 4.24 = 2.36, and the bullet gets about (7.07, 7.07).
        var speed = ConstSettings.BulletSpeed / float.Hypot(state.dx, state.dy);
        var bullet = new BulletInstance { ownerName = state.Name, x = state.x, y = state.y, dx = state.dx * speed, dy = state.dy * speed };
        bullets.Add(bullet);
        return bullet;
    }

    private void Join(RoomPlayer player, LumoPlayer known, string name)
    {
        // Names tie a bullet to its owner in IsHit and in Hit, so two players mustn't share one.
        if (players.Values.Any(one => one.State?.Name == name))
        {
            player.Close();
            return;
        }
        // Only the fraction of the hue counts: 0, 0.4, 0.8, 1.2 and 1.6 give 0, 0.4, 0.8, 0.2 and
        // 0.6, five evenly spread colours. The sixth gets 2.0, the same as the first.
        var hue = joined++ * HueStep;
        known.State = new() { Name = name, r = Shade(0), g = Shade(1), b = Shade(2) };
        Start(known.State);
        outbox.Add((null, new GamePlayerMessage(MsgCode.USER_JOIN, known.State)));
        // State is set by now, so the newcomer finds himself in the list too.
        outbox.Add((player, Sync()));

        // A cosine shifted by a third of the circle for each part, between 0.4 and 1: hue 0 gives
        // red 1, green and blue 0.55.
        float Shade(int part) => 0.7f + 0.3f * float.CosPi(2 * (hue - part / 3f));
    }

    private void Leave(RoomPlayer player)
    {
        // One who never got a name was never announced, so nobody is told. Bullets of one who
        // leaves fly on.
        if (players.Remove(player, out var known) && known.State is { } state)
            outbox.Add((null, new GamePlayerMessage(MsgCode.USER_QUIT, state)));
    }

    private void Tick()
    {
        // Backwards, so that RemoveAt doesn't shift a bullet that is still to come.
        for (var i = bullets.Count - 1; i >= 0; i--)
        {
            var bullet = bullets[i];
            bullet.Update();
            // A bullet hits one player at most, the first found in range.
            var target = players.Values.Select(static one => one.State).FirstOrDefault(one => one is not null && bullet.IsHit(one));
            if (target is not null)
                Hit(target, bullet);
            if (target is not null || bullet.IsOutOfMap())
                bullets.RemoveAt(i);
        }
        // Whole ticks left, a multiple of 50 about once a second: 59000 to 59019 ms give 2950,
        // which is told; 58980 gives 2949, which isn't.
        if (TimeLeft == 0)
            BeginRound();
        else if (TimeLeft / TickMilliseconds % 50 == 0)
            Tell("this.TimeHDemoOnly.Update", TimeLeft);
    }

    private void Hit(GamePlayer target, BulletInstance bullet)
    {
        target.hp -= Damage;
        // Cloned before Start, which would otherwise put full health into this message. The bullet
        // needs no clone, as Tick removes it right after.
        outbox.Add((null, new HitMessage { target = target.Clone(), bullet = bullet }));
        if (target.hp > 0)
            return;
        // Null if the shooter has left the room since.
        var killer = players.Values.FirstOrDefault(one => one.State?.Name == bullet.ownerName)?.State;
        target.dead++;
        if (killer is not null)
            killer.killed++;
        // Comes before the clone, so the message shows the dead player with full health at his new
        // place.
        Start(target);
        outbox.Add((null, new DieMessage { player = target.Clone(), killer = killer?.Clone(), bullet = bullet }));
    }

    private void BeginRound()
    {
        // Has to be set before Sync, which reads TimeLeft.
        roundEnds = Environment.TickCount64 + ConstSettings.RoundTime;
        bullets.Clear();
        foreach (var state in players.Values.Select(static one => one.State).OfType<GamePlayer>())
        {
            (state.killed, state.dead) = (0, 0);
            Start(state);
        }
        outbox.Add((null, new() { stateCode = MsgCode.NEW_ROUND }));
        outbox.Add((null, Sync()));
    }

    /// <summary>
    /// Next leaves out its upper bound, so places run from -800 to 800, well inside the borders at
    /// 1000.
    /// </summary>
    private void Start(GamePlayer state) =>
        (state.hp, state.x, state.y) = (ConstSettings.DefaultHp, random.Next(-800, 801), random.Next(-800, 801));

    private SyncMessage Sync() => new()
    {
        players = [.. players.Values.Select(static one => one.State).OfType<GamePlayer>().Select(static one => one.Clone())],
        bullets = bullets.ConvertAll(static one => one.Clone()),
        timeleft = TimeLeft,
    };

    private void Tell<T0>(string method, T0 arg) => Tell(MethodPacker.Void.Serialize(method, arg, [], null, null));
    private void Tell<T0, T1>(string method, T0 arg0, T1 arg1) => Tell(MethodPacker.Void.Serialize(method, arg0, arg1, [], null, null));
    private void Tell(byte[] call) => outbox.Add((null, new MethodMessage { Data = call }));

    /// <summary>Sends what came of it only afterwards: links have a lock of their own.</summary>
    private void Do(Action change)
    {
        List<(RoomPlayer To, byte[] Bytes)> letters;
        lock (gate)
        {
            change();
            // Goes by the players after the change: a newcomer gets his messages, one who has just
            // left gets none, and one without messages gets no packet. The list is filled here, so
            // the bytes are ready before the outbox is cleared.
            letters = [.. players.Keys.Select(to => (to, outbox.Where(one => one.To is null || one.To == to).Select(static one => one.Message).ToList()))
                .Where(static one => one.Item2.Count > 0)
                .Select(static one => (one.to, DirectProtoBufTools.Serialize(one.Item2)))];
            outbox.Clear();
        }
        foreach (var (to, bytes) in letters)
            to.Send(bytes);
    }
}

/// <summary>What a player can call in the room.</summary>
internal sealed class LumoPlayer(LumoRoom room)
{
    /// <summary>Null until he says his name.</summary>
    public GamePlayer? State { get; set; }

    /// <summary>
    /// Environment.TickCount64 at the last bullet; Fire compares and sets it.
    /// </summary>
    public long LastShot { get; set; }

    /// <param name="name">The room knows him without it.</param>
    [KXSMethod] public void MoveAndFire_MT(string name, float dx, float dy) => room.Move(this, dx, dy);
}
