/*
 * Turns the listed figures about the forward axis while isRoute is on, and steps a renderer
 * through a list of pictures. OnRoute flips the turning; SwitchSprite works whether it is on or
 * off.
 */
namespace Scripts.GameMap;

/// <summary>For artists: pictures one after another, and figures that turn.</summary>
public sealed class RoleRenderingTest : Component
{
    private const float DegreesPerSecond = 20;

    private int spriteIndex;

    public List<Sprite> sprites = [];
    public SpriteRenderer? sp;
    public List<Transform> roles = [];
    public bool isRoute;

    protected override void OnUpdate()
    {
        if (!isRoute)
            return;
        foreach (var role in roles)
            role.Rotation *= Quaternion.AngleAxis(DegreesPerSecond * Time.Delta, Vector3.Forward);
    }

    public void SwitchSprite()
    {
        // An empty list would make the remainder below divide by zero.
        if (sprites.Count == 0)
            return;
        // Moves on before showing: with three pictures the first call shows index 1, and 2 is
        // followed by 0.
        spriteIndex = (spriteIndex + 1) % sprites.Count;
        sp?.Sprite = sprites[spriteIndex];
    }

    public void OnRoute() => isRoute = !isRoute;
}
