namespace Scripts.GameMap;

/// <summary>What stands between the viewer and the player lets him shine through.</summary>
public sealed class SeeThrough : Component
{
    private const float PerSecond = 4, Nearer = 0.2f;

    private readonly List<SpriteRenderer> things = [];

    /// <summary>How much is left of it then.</summary>
    public float Alpha { get; set; } = 0.4f;

    protected override void OnStart() =>
        things.AddRange(Scenes.All<SpriteRenderer>(includeInactive: true).Where(thing => thing is { FacesCamera: true, Blend: Blend.Alpha, Sprite: not null }));

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera || K7GameSceneConfig.Current?.m_Player.Alive() is not { } player)
            return;
        var body = player.Transform.Position + Vector3.Up;
        var depth = camera.DepthOf(body);
        foreach (var thing in things)
        {
            if (thing.IsGone())
                continue;
            var wanted = Hides(thing, camera, body, depth) ? Alpha : 1;
            if (thing.Color.a != wanted)
                thing.Color = thing.Color.WithAlpha(wanted < thing.Color.a
                    ? MathF.Max(wanted, thing.Color.a - PerSecond * Time.Delta)
                    : MathF.Min(wanted, thing.Color.a + PerSecond * Time.Delta));
        }
    }

    private static bool Hides(SpriteRenderer thing, Camera camera, Vector3 body, float depth)
    {
        var foot = thing.Transform.Position;
        var nearer = camera.DepthOf(foot);
        if (nearer <= 0 || nearer > depth - Nearer)
            return false;
        // Where the look at the player goes through the picture.
        var eye = camera.Transform.Position;
        var spot = eye + (body - eye) * (nearer / depth) - foot;
        var picture = thing.Sprite!;
        var size = picture.Size / picture.PixelsPerUnit;
        var scale = thing.Transform.WorldScale;
        var across = Vector3.Dot(spot, camera.Transform.Right) / scale.x * (thing.FlipX ? -1 : 1) / size.x + picture.Pivot.x;
        var up = Vector3.Dot(spot, camera.Transform.Up) / scale.y / size.y + picture.Pivot.y;
        return across is > 0 and < 1 && up is > 0 and < 1;
    }
}
