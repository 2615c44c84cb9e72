namespace Engine;

/// <summary>A body with motions of its own, such as a drawn figure. An <see cref="Animator"/> on it or above it drives it.</summary>
public interface IPosable
{
    /// <summary>The body's own clip for a common name such as "attack", with its length and its moments; null when it has none.</summary>
    AnimationClip? Clip(string name) => null;

    /// <summary>Takes the pose that these clips make together; their weights add up to 1. Called each frame.</summary>
    void Pose(ReadOnlySpan<ClipShare> clips);

    /// <summary>Turns the face toward a point of the world: 0 not at all, 1 fully.</summary>
    void LookAt(Vector3 point, float weight);
}
