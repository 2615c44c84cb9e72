namespace Engine;

/// <summary>A value at a time, and how the curve comes to it from the key before.</summary>
public sealed class ClipKey
{
    public float Time { get; set; }
    public float Value { get; set; }
    public Ease Ease { get; set; }
}
