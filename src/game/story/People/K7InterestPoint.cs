/*
 * Makes the player's K7IKCharacter look at this object when his collider enters the zone, and stop
 * when it leaves. OnWake subscribes to the object's own collider; without one, nothing happens.
 */
namespace Scripts.GameMap;

/// <summary>Something that the player looks at while he is near.</summary>
public sealed class K7InterestPoint : Component
{
    private const string Player = "Player";

    protected override void OnWake()
    {
        if (Get<Collider>() is not { } zone)
            return;
        zone.Entered += other =>
        {
            // Asked at each entry, since the zone may have changed after OnWake.
            if (zone.IsTrigger)
                CharacterOf(other)?.SetLookAt(Transform);
            else
                LookAway(other);
        };
        zone.Left += LookAway;
    }

    private static K7IKCharacter? CharacterOf(Collider other) => other.Owner.Tag == Player ? other.Get<K7IKCharacter>() : null;

    private void LookAway(Collider other)
    {
        // In overlapping zones he may already look at another point, and leaving this one must not
        // end that.
        if (CharacterOf(other) is { } character && character.lookAt == Transform)
            character.SetLookAt(null);
    }
}
