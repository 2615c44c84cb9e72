namespace Engine;

/// <summary>
/// Looks things up in space: <c>world.System&lt;Physics&gt;().Find(place, 3, buffer, "GameEvent")</c>. Without layers it
/// looks at all of them. Triggers count like all others. Nothing is allocated.
/// </summary>
public sealed class Physics : WorldSystem
{
    /// <summary>What is nearer than this touches.</summary>
    internal const float Skin = 0.01f;

    internal readonly ActiveList<Collider> Colliders = new();

    public override Stage Stage => Stage.Physics;

    public override void Step() => Colliders.Each(static collider => ((Collider)collider).LookForContacts());

    /// <summary>Finds the colliders that reach into a ball, as many as fit; gives their number.</summary>
    public int Find(Vector3 center, float radius, Span<Collider> found, params ReadOnlySpan<string> layers)
    {
        var count = 0;
        foreach (var collider in Colliders.Items)
        {
            if (count == found.Length)
                break;
            if (collider.IsActive && IsOn(collider, layers) && collider.IsWithin(center, radius))
                found[count++] = collider;
        }
        return count;
    }

    /// <summary>What a ray meets, the nearest first, as many as fit; gives their number.</summary>
    public int Cast(Ray ray, float length, Span<RayHit> hits, params ReadOnlySpan<string> layers)
    {
        var count = 0;
        foreach (var collider in Colliders.Items)
        {
            if (!collider.IsActive || !IsOn(collider, layers) || collider.Meet(ray, length) is not { } distance)
                continue;
            var at = count;
            while (at > 0 && hits[at - 1].Distance > distance)
                at--;
            if (at == hits.Length)
                continue;
            count = Math.Min(count + 1, hits.Length);
            hits[at..(count - 1)].CopyTo(hits[(at + 1)..]);
            hits[at] = new(collider, ray.At(distance), distance);
        }
        return count;
    }

    /// <summary>The first thing that a ray meets.</summary>
    public bool Cast(Ray ray, float length, out RayHit hit, params ReadOnlySpan<string> layers)
    {
        hit = default;
        return Cast(ray, length, new Span<RayHit>(ref hit), layers) > 0;
    }

    private static bool IsOn(Collider collider, ReadOnlySpan<string> layers) =>
        layers.IsEmpty || layers.Contains(collider.Owner.Layer);
}

public readonly record struct RayHit(Collider Collider, Vector3 Point, float Distance);
