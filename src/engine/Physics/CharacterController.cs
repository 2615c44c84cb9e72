namespace Engine;

/// <summary>A capsule that walks: it goes as far as it can and slides along what is in the way. Falling is up to the caller.</summary>
public sealed class CharacterController : CapsuleCollider
{
    /// <summary>How steep a ground may be to stand on: the upward part of its normal.</summary>
    private const float Steepest = 0.7f;

    /// <summary>Stood on something after the last move.</summary>
    public bool IsGrounded { get; private set; }

    /// <summary>What came of the last move, in units per second.</summary>
    public Vector3 Velocity { get; private set; }

    public void Move(Vector3 way)
    {
        var start = Transform.Position;
        // Steps so short that it can't pass through anything.
        var steps = (int)MathF.Ceiling(way.Length / MathF.Max(0.01f, Radius / 2)) is > 1 and var many ? many : 1;
        for (var i = 0; i < steps; i++)
        {
            Transform.Position += way / steps;
            MakeRoom();
        }
        Velocity = Time.Delta > 0 ? (Transform.Position - start) / Time.Delta : default;
    }

    private void MakeRoom()
    {
        IsGrounded = false;
        // Out of one wall may lead into the next: corners need a few rounds.
        for (var round = 0; round < 4; round++)
        {
            var free = true;
            foreach (var other in World.System<Physics>().Colliders.Items)
            {
                if (other == this || other.IsTrigger || !other.IsActive || Gap(other, out var away) is var gap && gap > Physics.Skin)
                    continue;
                var stands = away.y > Steepest;
                IsGrounded |= stands;
                if (gap >= 0)
                    continue;
                free = false;
                // Straight up on slopes, or it would slip down while it stands.
                Transform.Position += away == default ? Vector3.Up * -gap : stands ? Vector3.Up * (-gap / away.y) : away * -gap;
            }
            if (free)
                return;
        }
    }
}
