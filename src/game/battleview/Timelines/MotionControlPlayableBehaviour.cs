using K7.BattleGUI;

namespace Corvane.Timeline;

/// <summary>Puts the copy of a template beside somebody each time that its clip begins. The copy is there as long as the play.</summary>
public sealed class MotionControlPlayableBehaviour(
    MotionControlPlayableAsset asset, SceneObject copy, SceneObject? beside, IReadOnlyList<ITimeControl> led)
    : ControlBehaviour(copy, led, activates: true, AfterClip.Inactive)
{
    public SceneObject prefabInstance { get; } = copy;

    protected override void OnPlay()
    {
        Place(moves: true, turns: true);
        base.OnPlay();
    }

    protected override void OnFrame(double time)
    {
        if (asset.alwaysSyncPosition || asset.alwaysSyncRotation)
            Place(asset.alwaysSyncPosition, asset.alwaysSyncRotation);
        base.OnFrame(time);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        asset.Return(prefabInstance);
    }

    private void Place(bool moves, bool turns)
    {
        if (prefabInstance.IsGone() || beside.Alive() is not { Transform: var place })
            return;
        // Whoever leaps makes the ground shake where he lands.
        var landing = place.Position + (place.Owner.GetAbove<BattleRoleView>()?.WayLeft ?? default);
        if (moves)
            prefabInstance.Transform.Position = landing + GetVecRotateBy(asset.offsetPosition, place.Euler.y + 90);
        if (turns)
            prefabInstance.Transform.Rotation = place.Rotation * Quaternion.FromEuler(asset.offsetRotation);
    }

    /// <summary>Turns what lies on the ground; the height stays.</summary>
    private static Vector3 GetVecRotateBy(Vector3 offset, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle / -180 * MathF.PI);
        return new(offset.x * cos - offset.z * sin, offset.y, offset.z * cos + offset.x * sin);
    }
}
