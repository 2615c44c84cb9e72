namespace Scripts.GameMap;

/// <summary>Says where this object is: drawings read it as "_PlayerPosition".</summary>
public sealed class getPosition : Component
{
    protected override void OnUpdate() => Tell(Transform.Position, 0);

    /// <summary>Nobody is there.</summary>
    protected override void OnDestroyed() => Tell(-Vector3.One, -1);

    private void Tell(Vector3 place, float w) => World.System<Renderer>().Values["_PlayerPosition"] = new(place.x, place.y, place.z, w);
}
