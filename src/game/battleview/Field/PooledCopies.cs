using Corvane.ResourceManager;

namespace K7.BattleGUI;

/// <summary>
/// Copies of what comes and goes all the time in a fight, effects and badges: they come out of the pools of
/// <see cref="ResourceLoader"/>, as fresh as new ones. Tools that show fights without the framework have no pools.
/// </summary>
internal static class PooledCopies
{
    /// <summary>A copy that belongs to somebody.</summary>
    public static SceneObject Take(SceneObject template, Transform? parent) => PlayStatusHelper.Playing
        ? ResourceLoader.Spawn(template, template.Transform.LocalPosition, template.Transform.LocalRotation, parent)!
        : template.Instantiate(parent);

    /// <summary>A copy at a place of the world.</summary>
    public static SceneObject Take(SceneObject template, Vector3 place, Quaternion turn) => PlayStatusHelper.Playing
        ? ResourceLoader.Spawn(template, place, turn)!
        : template.Instantiate(place, turn);

    /// <summary>Takes it off the field.</summary>
    public static void Return(SceneObject? copy)
    {
        if (PlayStatusHelper.Playing)
            ResourceLoader.DespawnOrDestory(copy);
        else
            copy.Alive()?.Destroy();
    }
}
