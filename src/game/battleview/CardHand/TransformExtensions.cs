namespace Tools.UI.Card;

public static class TransformExtensions
{
    /// <summary>1 when it is nearer to the lower edge of the screen, -1 when it is nearer to the upper one.</summary>
    public static int CloserEdge(this Transform transform, Camera camera, int width, int height)
    {
        Vector2 place = transform.Position, top = camera.ToWorld(new(width / 2, height, 0)), bottom = camera.ToWorld(new(width / 2, 0, 0));
        return Vector2.Distance(place, bottom) > Vector2.Distance(place, top) ? -1 : 1;
    }
}
