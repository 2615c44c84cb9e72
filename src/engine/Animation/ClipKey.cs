namespace Engine;

/// <summary>A value at a time, and how the curve comes to it from the key before.</summary>
public record struct ClipKey(float Time, float Value, Ease Ease = Ease.Out);
