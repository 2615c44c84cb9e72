namespace Scripts.GameMap;

/// <summary>Keeps the camera of this object where still water would see the viewer: its picture is what the water mirrors.</summary>
public sealed class ProbeController : Component
{
    protected override void OnLateUpdate()
    {
        if (Camera.Main?.Transform is not { } viewer)
            return;
        Transform.Position = Mirrored(viewer.Position);
        Transform.Rotation = Quaternion.LookRotation(Mirrored(viewer.Forward));
    }

    private static Vector3 Mirrored(Vector3 point) => point with { y = -point.y };
}

/// <summary>What and who stands between the viewer and the player lets him shine through.</summary>
public sealed class SeeThrough : Component
{
    private const float PerSecond = 4, Nearer = 0.2f;

    private readonly List<Drawable> things = [];

    /// <summary>How much is left of it then.</summary>
    public float Alpha { get; set; } = 0.4f;

    protected override void OnStart()
    {
        things.AddRange(Scenes.All<SpriteRenderer>(includeInactive: true).Where(thing => thing is { FacesCamera: true, Blend: Blend.Alpha, Sprite: not null }));
        things.AddRange(Scenes.All<Figure>(includeInactive: true));
    }

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera || K7GameSceneConfig.Current?.m_Player.Alive() is not { } player)
            return;
        var eye = camera.Transform.Position;
        var body = player.Transform.Position + Vector3.Up;
        var (look, depth) = (new Ray(eye, (body - eye).Normalized), camera.DepthOf(body));
        foreach (var thing in things)
        {
            if (thing.IsGone())
                continue;
            var isBefore = camera.DepthOf(thing.Transform.Position) is var nearer && nearer > 0 && nearer < depth - Nearer && thing.IsAt(camera, look);
            var (seen, wanted) = ((IColored)thing, isBefore ? Alpha : 1);
            if (seen.Color.a != wanted)
                seen.Color = seen.Color.WithAlpha(wanted < seen.Color.a
                    ? MathF.Max(wanted, seen.Color.a - PerSecond * Time.Delta)
                    : MathF.Min(wanted, seen.Color.a + PerSecond * Time.Delta));
        }
    }
}

/// <summary>A camera whose picture keeps its shape, with bars beside it on other screens.</summary>
public sealed class AspectRatioLimiter : Component
{
    private Vector2 _previousScreen;

    public float targetAspectRatio = 16 / 9f;

    protected override void OnStart() => OnUpdate();

    protected override void OnUpdate()
    {
        var screen = new Vector2(World.Screen.Width, World.Screen.Height);
        if (screen == _previousScreen)
            return;
        _previousScreen = screen;
        Get<Camera>()?.Viewport = ViewportOn(screen, targetAspectRatio);
    }

    internal static Rect ViewportOn(Vector2 screen, float ratio)
    {
        var (width, height) = (screen.x, screen.y);
        if (ratio > width / height)
        {
            var bars = (height - width / ratio) / height;
            return new(0, bars / 2, 1, 1 - bars);
        }
        var sides = (width - ratio * height) / width;
        return new(sides / 2, 0, 1 - sides, 1);
    }
}

/// <summary>Another view while the player stands in this zone.</summary>
public sealed class VirtualCameraZoomController : Component
{
    public VirtualCamera cam = null!;

    /// <summary>Whom it waits for; the player, unless it is set.</summary>
    public Collider? player;
    public bool startDisable = true;

    protected override void OnWake()
    {
        if (startDisable)
            cam.Enabled = false;
        var zone = Get<Collider>()!;
        zone.Entered += other => Switch(other, true);
        zone.Left += other => Switch(other, false);
    }

    protected override void OnEnabled() => player ??= Scenes.First<K7ScenePlayer>()?.Get<Collider>();

    private void Switch(Collider other, bool isIn)
    {
        if (other == player)
            cam.Enabled = isIn;
    }
}

/// <summary>Says where this object is: drawings read it as "_PlayerPosition".</summary>
public sealed class getPosition : Component
{
    protected override void OnUpdate() => Tell(Transform.Position, 0);

    /// <summary>Nobody is there.</summary>
    protected override void OnDestroyed() => Tell(-Vector3.One, -1);

    private void Tell(Vector3 place, float w) => World.System<Renderer>().Values["_PlayerPosition"] = new(place.x, place.y, place.z, w);
}
