namespace Engine;

/// <summary>
/// On a camera, lets the pointer reach the objects with colliders that it sees. Whatever hears nothing of the pointer lets
/// it through, since colliders are larger than what is painted: one can click beside a tree, and through a zone.
/// </summary>
public sealed class ColliderPicker : Component, IPointerPicker
{
    private readonly RayHit[] hits = new RayHit[16];

    int IPointerPicker.Order => Get<Camera>()?.Order ?? 0;

    SceneObject? IPointerPicker.Pick(Vector2 pixels)
    {
        if (Get<Camera>() is not { IsActive: true } camera || !camera.Area.Contains(pixels))
            return null;
        var count = World.System<Physics>().Cast(camera.RayAt(pixels), 10_000, hits);
        foreach (var hit in hits.AsSpan(0, count))
        {
            if (camera.Sees(hit.Collider.Owner) && hit.Collider.Owner.GetAbove<IPointerHandler>() is not null)
                return hit.Collider.Owner;
        }
        return null;
    }

    protected internal override void OnEnabled() => World.System<InputRouter>().Add(this);
    protected internal override void OnDisabled() => World.System<InputRouter>().Remove(this);
}
