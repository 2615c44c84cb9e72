/*
 * Lets static code take part in the frame loop through one hidden component. The Behaviour
 * property makes that Runner on demand, on an object that it hands to the scenes to keep.
 * Listeners are joined into one delegate per phase, stored on the Runner, and its frame callbacks
 * invoke them. Add and Remove change those delegates by compare-and-swap instead of a lock.
 */
using System.Collections;

namespace K7Engine;

/// <summary>Frames for code that is no component, for as long as the game runs. Listeners may come and go on any thread.</summary>
public static class BehaviourUtility
{
    private static Runner? _behaviour;

    private static Runner Behaviour
    {
        get
        {
            // Covers both the first use and a runner that was destroyed. Its replacement starts
            // with empty lists, because the listeners belong to the runner.
            if (_behaviour.IsGone())
            {
                var entity = new SceneObject("__BehaviourUtility__");
                World.Current.Scenes.Keep(entity);
                _behaviour = entity.Add<Runner>();
            }
            return _behaviour;
        }
    }

    public static Routine? StartRoutine(IEnumerator? steps) => steps is null ? null : Behaviour.StartRoutine(steps);
    public static void StopRoutine(Routine? routine) => routine?.Stop();
    /// <summary>
    /// Reads the field and not the property, so that stopping doesn't create a runner just to find
    /// nothing on it.
    /// </summary>
    public static void StopAllRoutines() => _behaviour.Alive()?.StopRoutines();

    public static void AddUpdateListener(Action listener) => Add(ref Behaviour.Updates, listener);
    public static void RemoveUpdateListener(Action listener) => Remove(ref Behaviour.Updates, listener);

    /// <summary>Each step of the physics.</summary>
    public static void AddFixedTickListener(Action listener) => Add(ref Behaviour.FixedTicks, listener);
    public static void RemoveFixedTickListener(Action listener) => Remove(ref Behaviour.FixedTicks, listener);

    /// <summary>After all updates of a frame.</summary>
    public static void AddLateTickListener(Action listener) => Add(ref Behaviour.LateTicks, listener);
    public static void RemoveLateTickListener(Action listener) => Remove(ref Behaviour.LateTicks, listener);

    private static void Add(ref Action? listeners, Action listener)
    {
        // Builds the longer delegate from a snapshot and stores it only if the field still holds
        // that snapshot; a different one there sends the loop round again.
        Action? before;
        do
            before = listeners;
        while (Interlocked.CompareExchange(ref listeners, before + listener, before) != before);
    }

    /// <summary>
    /// Takes out the last matching entry only: a listener added twice needs two removals. One that
    /// isn't there changes nothing, and removing the last one leaves null.
    /// </summary>
    private static void Remove(ref Action? listeners, Action listener)
    {
        Action? before;
        do
            before = listeners;
        while (Interlocked.CompareExchange(ref listeners, before - listener, before) != before);
    }

    private sealed class Runner : Component
    {
        /// <summary>
        /// Fields and not properties, since Add and Remove take them by reference.
        /// </summary>
        [NotAuthored] public Action? Updates, FixedTicks, LateTicks;

        /// <summary>
        /// Delegates are immutable, so a listener added or removed during the call counts from the
        /// next one.
        /// </summary>
        protected override void OnUpdate() => Updates?.Invoke();
        protected override void OnFixedStep() => FixedTicks?.Invoke();
        protected override void OnLateUpdate() => LateTicks?.Invoke();
        protected override void OnDestroyed() => Updates = FixedTicks = LateTicks = null;
    }
}
