namespace Engine;

/// <summary>
/// A simple shape that rays, searches and characters meet. As a trigger it lets everybody through and only tells who
/// comes and goes. Contacts are looked for after each fixed step, if anybody listens.
/// </summary>
public abstract class Collider : Component
{
    private readonly Contacts contacts;
    private int placed = -1;

    protected Collider() => contacts = new(this);

    public bool IsTrigger { get; set; }

    /// <summary>Another one came in; this one or the other is a trigger.</summary>
    public event Action<Collider>? Entered;

    /// <summary>Each fixed step while the other is inside.</summary>
    public event Action<Collider>? Stayed;

    /// <summary>The other went out, or was switched off or destroyed.</summary>
    public event Action<Collider>? Left;

    /// <summary>Two solid ones begin to touch.</summary>
    public event Action<Collider>? Touched;

    public event Action<Collider>? Parted;

    // Every shape is a convex core with a rounding around it: a ball is a point, a capsule a line, a box has no rounding.
    // So all questions come down to one: which point of the core is nearest?

    /// <summary>In the world, like everything below.</summary>
    internal Vector3 Middle { get; private protected set; }

    /// <summary>No point of the shape is farther from the middle.</summary>
    internal float Reach { get; private protected set; }

    internal float Rounding { get; private protected set; }

    /// <summary>Takes over where the object is now.</summary>
    private protected abstract void Place();

    private protected abstract Vector3 Nearest(Vector3 point);

    /// <summary>How far a ray runs until it meets the shape from outside; null when it misses.</summary>
    internal virtual float? Meet(Ray ray, float length)
    {
        Settle();
        var run = 0f;
        // No step goes farther than the nearest point is away, so none goes through.
        for (var i = 0; i < 200 && run <= length; i++)
        {
            var point = ray.At(run);
            var free = Vector3.Distance(Nearest(point), point) - Rounding;
            if (free < 0.0001f)
                return run > 0 ? run : null;
            run += free;
        }
        return null;
    }

    internal bool IsWithin(Vector3 center, float radius)
    {
        Settle();
        return Vector3.Distance(Nearest(center), center) <= radius + Rounding;
    }

    /// <summary>The point of the shape that is nearest; a point inside stays as it is.</summary>
    internal Vector3 Confine(Vector3 point)
    {
        Settle();
        var nearest = Nearest(point);
        return Vector3.MoveTowards(nearest, point, Rounding);
    }

    /// <summary>The room between this and another shape, below 0 when they overlap, and the direction that leads away from it.</summary>
    internal float Gap(Collider other, out Vector3 away)
    {
        Settle();
        other.Settle();
        away = default;
        var room = Vector3.Distance(Middle, other.Middle) - Reach - other.Reach;
        if (room > Physics.Skin)
            return room;
        // Going to and fro between the nearest points of two convex cores ends at the nearest pair.
        Vector3 mine = Middle, theirs = other.Nearest(mine);
        for (var i = 0; i < 32; i++)
        {
            mine = Nearest(theirs);
            var next = other.Nearest(mine);
            if ((next - theirs).LengthSquared < 1e-10f)
                break;
            theirs = next;
        }
        away = (mine - theirs).Normalized;
        return Vector3.Distance(mine, theirs) - Rounding - other.Rounding;
    }

    protected internal override void OnEnabled() => World.System<Physics>().Colliders.Add(this);

    protected internal override void OnDisabled() => contacts.End();

    internal void LookForContacts()
    {
        if (Entered is not null || Stayed is not null || Left is not null || Touched is not null || Parted is not null)
            contacts.Update(World.System<Physics>().Colliders.Items);
    }

    internal void Tell(Collider other, bool isSolid, bool isNew) =>
        EngineConsole.Guard(isSolid ? isNew ? Touched : null : isNew ? Entered : Stayed, other);

    internal void TellEnd(Collider other, bool wasSolid) => EngineConsole.Guard(wasSolid ? Parted : Left, other);

    /// <summary>The shape itself was changed.</summary>
    private protected void Reshape() => placed = -1;

    private protected void Settle()
    {
        if (placed == Transform.Version)
            return;
        placed = Transform.Version;
        Place();
    }
}

/// <summary>Who touches a collider, from one fixed step to the next.</summary>
internal sealed class Contacts(Collider owner)
{
    private readonly List<(Collider Other, bool IsSolid)> known = [], now = [];

    internal void Update(ReadOnlySpan<Collider> all)
    {
        now.Clear();
        foreach (var other in all)
        {
            if (other.IsActive && other.Owner != owner.Owner && owner.Gap(other, out _) <= Physics.Skin)
                now.Add((other, !other.IsTrigger && !owner.IsTrigger));
        }
        for (var i = known.Count - 1; i >= 0; i--)
        {
            var contact = known[i];
            if (now.Contains(contact))
                continue;
            known.RemoveAt(i);
            owner.TellEnd(contact.Other, contact.IsSolid);
        }
        // A listener may switch the owner off, which ends all contacts.
        for (var i = 0; i < now.Count && owner.IsActive; i++)
        {
            var contact = now[i];
            var isNew = !known.Contains(contact);
            if (isNew)
                known.Add(contact);
            owner.Tell(contact.Other, contact.IsSolid, isNew);
        }
    }

    internal void End()
    {
        while (known.Count > 0)
        {
            var (other, wasSolid) = known[^1];
            known.RemoveAt(known.Count - 1);
            if (!owner.IsGone())
                owner.TellEnd(other, wasSolid);
        }
    }
}
