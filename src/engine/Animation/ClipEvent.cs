namespace Engine;

/// <summary>A moment of a clip that others wait for.</summary>
public record struct ClipEvent(float Time, string Name);
