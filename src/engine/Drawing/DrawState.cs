namespace Engine;

/// <summary>Everything that forces a new draw call when it changes.</summary>
public readonly record struct DrawState(Texture Texture, Effect Effect, Blend Blend, Texture.Region? Clip, int Camera);
