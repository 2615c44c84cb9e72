namespace Engine;

/// <summary>
/// The room that something on a canvas asks for along one axis: never less than <paramref name="Min"/>, best
/// <paramref name="Preferred"/>, and of what is left over a share as large as <paramref name="Flexible"/>.
/// </summary>
public readonly record struct Wish(float Min, float Preferred, float Flexible = 0);
