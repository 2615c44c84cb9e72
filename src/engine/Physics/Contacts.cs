/*
 * Compares the colliders within skin distance of the owner with those known from the last update,
 * and tells the owner the difference. Ends are told before beginnings, and a contact enters or
 * leaves the known list before its listeners hear of it. End closes whatever is still known.
 */
namespace Engine;

/// <summary>Who touches a collider, from one fixed step to the next.</summary>
internal sealed class Contacts(Collider owner)
{
    /// <summary>
    /// IsSolid is part of the comparison: if IsTrigger switches during a contact, the old pair ends
    /// and a new one begins.
    /// </summary>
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
