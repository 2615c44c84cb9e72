namespace Engine;

public enum Blend
{
    Alpha,
    /// <summary>Adds light: glow, sparks, blades.</summary>
    Add,
}
