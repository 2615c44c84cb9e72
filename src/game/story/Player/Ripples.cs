namespace Scripts.GameMap;

/// <summary>Somebody who wades: where he steps into water and out of it there are rings, and waves before him while he walks.</summary>
public sealed class player_tobel : Component
{
    private const string Water = "Water";
    private const float Step = 3, Speed = 3, Size = 0.35f, Life = 1, Height = 5;

    public ParticleSystem ripple = null!;

    /// <summary>Sees the water around him from above.</summary>
    public SceneObject? RippleCamera;

    protected override void OnWake()
    {
        if (Get<Collider>() is not { } body)
            return;
        body.Entered += Splash;
        body.Left += Splash;
        body.Stayed += Wade;
    }

    protected override void OnUpdate()
    {
        var place = Transform.Position;
        RippleCamera?.Transform.Position = place + Vector3.Up * Height;
        World.System<Renderer>().Values["_Player"] = new(place.x, place.y, place.z, 0);
    }

    private void Splash(Collider other)
    {
        if (other.Owner.Layer == Water)
            Throw(-180, 180);
    }

    private void Wade(Collider other)
    {
        if (other.Owner.Layer != Water || World.Input.Direction == default || Time.Frame % 2 != 0)
            return;
        var ahead = MathF.Truncate(Transform.Euler.y);
        Throw(ahead - 90, ahead + 90);
    }

    /// <summary>Throws so many waves between two directions that they become one.</summary>
    private void Throw(float from, float until)
    {
        for (var (angle, way) = (from, from); angle < until; angle += Step, way += 3 * Step)
        {
            var ahead = Quaternion.FromEuler(0, way, 0) * Vector3.Forward;
            ripple.Emit(Transform.Position + ahead / 2, ahead * Speed, Size, Life);
        }
    }
}
