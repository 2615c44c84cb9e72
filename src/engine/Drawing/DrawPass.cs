namespace Engine;

/// <summary>What is drawn onto one surface; without a target, onto the window.</summary>
public readonly record struct DrawPass(Texture? Target, int Width, int Height, Color Clear, int FirstCall);
