/*
 * Draws lines between two transforms: LineManager a straight one, refreshed on each update, and
 * eftUVChainLightning a jagged one, redrawn every dpf seconds. The lightning passes through Grows,
 * Stays, Leaves and Gone. OnUpdate picks the stretch that the phase shows, Wander fills
 * _linePosList with its bends, and the renderer then gets a copy of that list. At the end it
 * deactivates its own object; OnEnabled sets it back to Grows.
 */
namespace Scripts.GameMap;

/// <summary>A line from one thing to another, wherever they go.</summary>
public sealed class LineManager : Component
{
    public LineRenderer line = null!;
    public Transform pos1 = null!;
    public Transform pos2 = null!;

    /// <summary>
    /// OnUpdate writes by index, so both entries have to exist before it runs.
    /// </summary>
    protected override void OnStart() => line.Points = [default, default];

    protected override void OnUpdate() => (line.Points[0], line.Points[1]) = (pos1.Position, pos2.Position);
}

/// <summary>Lightning that grows from one thing to another, stays, and goes on into it.</summary>
public sealed class eftUVChainLightning : Component
{
    private readonly List<Vector3> _linePosList = [];
    private LineRenderer? _lineRender;

    /// <summary>The line's picture, and those that lie above one another in its texture: each shape has the next one.</summary>
    private Sprite[] strips = [];
    private int strip;
    private Phase curPlayState;
    private float curPlayTimer, curFrameTimer;

    /// <summary>Shorter wanderings than this are left out.</summary>
    public float detail = 1;

    /// <summary>How far it wanders from the straight line.</summary>
    public float displacement = 15;

    /// <summary>Seconds between two shapes.</summary>
    public float dpf = 0.05f;
    public float inTime = 0.5f;
    public float keepTime = 1;
    public float outTime = 0.5f;
    public Transform? start;
    public Transform? target;
    public Vector3 offsetPos;

    private enum Phase
    {
        Grows,
        Stays,
        Leaves,
        Gone,
    }

    protected override void OnWake()
    {
        _lineRender = Get<LineRenderer>();
        // Without a usable picture strips stays empty, and OnUpdate then leaves the line's sprite
        // alone.
        if (_lineRender?.Sprite is not { Area: { height: > 0 } area } picture)
            return;
        // A texture 128 high with an area 32 high gives four strips; a texture lower than the area
        // still gives one.
        strips = new Sprite[Math.Max(1, (int)(picture.Texture.Height / area.height))];
        // Begins with the picture's own strip and wraps round: with four strips of 32 and a y of
        // 64, they lie at 64, 96, 0 and 32.
        for (var i = 0; i < strips.Length; i++)
            strips[i] = new(picture.Texture, area with { y = (area.y + i * area.height) % (strips.Length * area.height) });
    }

    protected override void OnEnabled() => (curPlayState, curPlayTimer) = (Phase.Grows, 0);

    protected override void OnUpdate()
    {
        if (Time.Scale == 0 || curPlayState == Phase.Gone)
            return;
        if (curFrameTimer > 0)
            curFrameTimer -= Time.Delta;
        // Phase time runs on every unpaused frame, but it is compared only when a new shape is
        // due, so a phase can outlast its setting by about dpf.
        curPlayTimer += Time.Delta;
        if (curFrameTimer > 0)
            return;
        // An end that isn't set counts as the default position, with the offset still added.
        var (from, to) = ((start?.Position ?? default) + offsetPos, (target?.Position ?? default) + offsetPos);
        switch (curPlayState)
        {
            // The check of inTime keeps the division below from meeting zero. With 0.5 seconds,
            // after 0.1 the line reaches a fifth of the way.
            case Phase.Grows when inTime > 0 && curPlayTimer < inTime:
                to = Vector3.Lerp(from, to, curPlayTimer / inTime);
                break;
            case Phase.Grows:
                (curPlayState, curPlayTimer) = (Phase.Stays, 0);
                break;
            case Phase.Stays when curPlayTimer >= keepTime:
                (curPlayState, curPlayTimer) = (Phase.Leaves, 0);
                break;
            // Stands before the other Leaves case, so that one divides only by an outTime above
            // zero.
            case Phase.Leaves when outTime <= 0 || curPlayTimer >= outTime:
                (curPlayState, curPlayTimer) = (Phase.Gone, 0);
                Owner.Active = false;
                return;
            case Phase.Leaves:
                // The near end now moves towards the target, so the line shortens from behind.
                from = Vector3.Lerp(from, to, curPlayTimer / outTime);
                break;
        }
        _linePosList.Clear();
        Wander(from, to, displacement);
        // Wander adds only the beginning of each piece, so the far end has to be added here.
        _linePosList.Add(to);
        if (_lineRender is not null)
        {
            _lineRender.Points = [.. _linePosList];
            if (strips.Length > 1)
                _lineRender.Sprite = strips[++strip % strips.Length];
        }
        curFrameTimer = dpf;
    }

    /// <summary>
    /// Bends the stretch at a shifted middle, recurses into the first half and loops on over the
    /// second, which keeps the points in order from start to end. With 15 and a detail of 1 it
    /// splits at 15, 7.5, 3.75 and 1.875, giving 16 pieces.
    /// </summary>
    private void Wander(Vector3 from, Vector3 to, float far)
    {
        // Nobody sees finer ones, whatever the detail.
        for (; far >= detail && far > 0.01f; far /= 2)
        {
            var middle = (from + to) / 2 + new Vector3(Shift(far), Shift(far), Shift(far));
            Wander(from, middle, far / 2);
            from = middle;
        }
        _linePosList.Add(from);
    }

    /// <summary>
    /// Lies evenly about zero: a far of 15 gives -7.5 up to 7.5.
    /// </summary>
    private static float Shift(float far) => far * (Random.Shared.NextSingle() - 0.5f);
}
