/*
 * Holds one point's position, uv and packed colour, as the constructor receives them.
 */
namespace Engine;

public struct Vertex(Vector3 position, Vector2 uv, uint color)
{
    public Vector3 Position = position;
    public Vector2 Uv = uv;
    /// <summary>See <see cref="Color.Packed"/>.</summary>
    public uint Color = color;
}
