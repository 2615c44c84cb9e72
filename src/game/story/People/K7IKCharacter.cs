namespace Scripts.GameMap;

/// <summary>Somebody who can look at something without turning round.</summary>
public sealed class K7IKCharacter : Component
{
    /// <summary>Where eyes are, over the feet.</summary>
    public static readonly Vector3 EyeHeight = new(0, 1.75f, 0);

    /// <summary>A fifth of a second from not at all to fully.</summary>
    private const float WeightPerSecond = 5;

    /// <summary>What he looks at, and where on it.</summary>
    public Transform? lookAt;
    public Vector3 offset;

    /// <summary>How far he looks there, 0 to 1.</summary>
    public float weight = 1;
    public bool cancelLookAt;

    private Animator? anim;

    /// <summary>Something new catches his eye gradually, nothing at once.</summary>
    public void SetLookAt(Transform? target)
    {
        if (lookAt == target)
            return;
        (lookAt, weight) = (target, 0);
        if (target is null)
            anim.Alive()?.LookAt(default, 0);
    }

    /// <summary>He looks away gradually.</summary>
    public void CancelLookAt() => cancelLookAt = true;

    protected override void OnStart() => anim = Owner.GetOrAdd<HybridMixer>().Animator;

    protected override void OnLateUpdate()
    {
        if (lookAt is null)
            return;
        if (lookAt.Owner.IsGone())
        {
            SetLookAt(null);
            return;
        }
        weight = Math.Clamp(weight + (cancelLookAt ? -WeightPerSecond : WeightPerSecond) * Time.Delta, 0, 1);
        anim!.LookAt(lookAt.Position + offset, weight);
        if (cancelLookAt && weight == 0)
            (lookAt, cancelLookAt) = (null, false);
    }
}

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
        if (CharacterOf(other) is { } character && character.lookAt == Transform)
            character.SetLookAt(null);
    }
}
