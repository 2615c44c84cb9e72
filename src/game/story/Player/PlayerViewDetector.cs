/*
 * Keeps the panel's offers in step with what stands before the player. Each fixed step finds the
 * colliders around him, drops those that are gone or out of view, then adds the new ones;
 * _activeColliders carries the result to the next step and to Sees. It needs a
 * K7PlayerInputControl on the same object, and while that gives no control nothing is offered.
 */
namespace Scripts.GameMap;

/// <summary>Offers the player the events that are near and before him.</summary>
public sealed class PlayerViewDetector : Component, ISetPlayer
{
    private const int MAX_ACTIVE_GAME_EVENTS_NUM = 10;
    private const float Nearest = 0.0001f;

    private readonly Collider[] _targets = new Collider[MAX_ACTIVE_GAME_EVENTS_NUM];
    private readonly List<Collider> _activeColliders = [];
    private Transform? _player;

    public float viewRange = 3;

    /// <summary>Degrees from one side to the other.</summary>
    public float viewAngle = 120;

    private K7PlayerInputControl InputControl => field ??= Get<K7PlayerInputControl>() ?? throw new InvalidOperationException($"{Owner.Path} has no {nameof(K7PlayerInputControl)}");
    private EventTriggerPanelUI? Panel => Scenes.Only<EventTriggerPanelUI>(includeInactive: true);

    public void SetPlayer(K7ScenePlayer? player)
    {
        // Withdraws what was offered to the player before, since UnsetPlayer leaves the list as it
        // is.
        Forget();
        _player = player?.Transform;
    }

    public void UnsetPlayer() => _player = null;

    /// <summary>The player is offered what happens there.</summary>
    public bool Sees(SceneObject thing) => _activeColliders.Exists(collider => collider.Owner == thing);

    protected override void OnFixedStep()
    {
        if (_player is null || _player.Owner.IsGone())
            return;
        if (!InputControl.Controlable)
        {
            // With the list empty, things still in view count as new and are offered again once
            // control is back.
            Forget();
            return;
        }
        var count = World.System<Physics>().Find(_player.Position, viewRange, _targets, "GameEvent");
        var near = _targets.AsSpan(0, count);
        for (var i = _activeColliders.Count - 1; i >= 0; i--)
        {
            if (!near.Contains(_activeColliders[i]) || !IsSeen(_activeColliders[i]))
                Drop(i);
        }
        foreach (var found in near)
        {
            if (!IsSeen(found) || _activeColliders.Contains(found))
                continue;
            // Listed before the panel hears of it, because adding an event may start it at once.
            _activeColliders.Add(found);
            if (found.Owner.GetInterface<IGameEvent>() is { } happening)
                Panel?.AddGameEvent(happening);
            // One that began by itself has taken the control away.
            if (!InputControl.Controlable)
                return;
        }
    }

    private bool IsSeen(Collider thing)
    {
        if (thing.Transform == _player || !thing.IsActive)
            return false;
        var way = thing.Transform.Position - _player!.Position;
        // Half of viewAngle, in radians, is the limit: 120 degrees give cos 60 = 0.5. Something
        // one ahead and one aside has 0.71 and is seen; one ahead and two aside has 0.45 and is
        // not. The first test avoids a division by zero when both stand on one spot.
        return way.Length < Nearest || Vector3.Dot(_player.Forward, way) / way.Length >= MathF.Cos(viewAngle * MathF.PI / 360);
    }

    private void Forget()
    {
        for (var i = _activeColliders.Count - 1; i >= 0; i--)
            Drop(i);
    }

    private void Drop(int index)
    {
        var gone = _activeColliders[index];
        _activeColliders.RemoveAt(index);
        if (gone.Owner.GetInterface<IGameEvent>() is { } happening)
            Panel?.RemoveGameEvent(happening);
    }
}
