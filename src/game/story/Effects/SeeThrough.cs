/*
 * Fades sprites and figures that hide the player from the main camera, and restores them
 * afterwards. They are gathered once at the start, so things spawned later are left alone.
 */
namespace Scripts.GameMap;

/// <summary>What and who stands between the viewer and the player lets him shine through.</summary>
public sealed class SeeThrough : Component
{
    /// <summary>
    /// Alpha changes by at most 4 a second: from 1 to 0.4 takes 0.15 seconds.
    /// </summary>
    private const float PerSecond = 4, Nearer = 0.2f;

    private readonly List<Drawable> things = [];

    /// <summary>How much is left of it then.</summary>
    public float Alpha { get; set; } = 0.4f;

    protected override void OnStart()
    {
        // Inactive things are included because they may be shown later, when the list is no longer
        // filled.
        things.AddRange(Scenes.All<SpriteRenderer>(includeInactive: true).Where(thing => thing is { FacesCamera: true, Blend: Blend.Alpha, Sprite: not null }));
        things.AddRange(Scenes.All<Figure>(includeInactive: true));
    }

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera || K7GameSceneConfig.Current?.m_Player.Alive() is not { } player)
            return;
        var eye = camera.Transform.Position;
        // Aims one unit above the player's position.
        var body = player.Transform.Position + Vector3.Up;
        var (look, depth) = (new Ray(eye, (body - eye).Normalized), camera.DepthOf(body));
        foreach (var thing in things)
        {
            if (thing.IsGone())
                continue;
            // It must lie in front of the camera, more than 0.2 nearer than the player, and on the
            // line of sight.
            var isBefore = camera.DepthOf(thing.Transform.Position) is var nearer && nearer > 0 && nearer < depth - Nearer && thing.IsAt(camera, look);
            var (seen, wanted) = ((IColored)thing, isBefore ? Alpha : 1);
            // Max and Min stop the step exactly at the wanted alpha, so the fade ends without
            // swinging around it.
            if (seen.Color.a != wanted)
                seen.Color = seen.Color.WithAlpha(wanted < seen.Color.a
                    ? MathF.Max(wanted, seen.Color.a - PerSecond * Time.Delta)
                    : MathF.Min(wanted, seen.Color.a + PerSecond * Time.Delta));
        }
    }
}
