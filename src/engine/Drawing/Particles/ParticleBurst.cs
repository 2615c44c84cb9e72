namespace Engine;

/// <summary>Particles that appear at once.</summary>
public sealed class ParticleBurst
{
    /// <summary>Seconds from the start of each round.</summary>
    public float Time { get; set; }

    public int Count { get; set; }
}
