namespace K7.BattleGUI;

/// <summary>Lets a model start back from a blow, whatever it does meanwhile.</summary>
public sealed class HitReactionModule : Component
{
    private const float Seconds = 0.2f, PathPerForce = 0.03f;

    private Vector3 hitDir;
    private float left;

    public float hitForce { get; set; } = 1;

    /// <param name="tf">Who was struck; he looks at the one who did it.</param>
    public void Hit(Transform tf) => (hitDir, left) = (tf.Forward * (hitForce * -4), Seconds);

    protected override void OnUpdate()
    {
        if (left <= 0 || Transform.Parent is not { } role)
            return;
        left = MathF.Max(0, left - Time.Delta);
        var share = left / Seconds;
        if (share > 0)
            Transform.Position = role.Position + hitDir * (PathPerForce * share * share);
        else
            Transform.LocalPosition = default;
    }
}
