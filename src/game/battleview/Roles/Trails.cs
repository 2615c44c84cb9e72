namespace K7.BattleGUI;

/// <summary>Leaves fading pictures behind somebody who moves: one copy after another takes his pose and stays where he was.</summary>
public sealed class Trail_manager : Component
{
    private readonly List<Trail_control[]> _trails = [];
    private Vector3 lastPosition;
    private float wait;
    private int next;

    /// <summary>All figures on it and below it are copied.</summary>
    public SceneObject? BindSceneObject;

    public int trail_count;

    /// <summary>How opaque a copy begins.</summary>
    public float trail_alpha { get; set; } = 1;

    /// <summary>From one copy to the next.</summary>
    public int IntervalMs { get; set; }

    /// <summary>The share of its opacity that a copy loses in a second.</summary>
    public float trail_disappear_speed { get; set; } = 1;

    public Color color_trail { get; set; } = Color.White;

    /// <summary>Follows somebody else from now on. Call it too when his model was exchanged.</summary>
    public void BindObj(SceneObject obj)
    {
        BindSceneObject = obj;
        Init();
    }

    public void Init()
    {
        Clear();
        (next, wait) = (0, IntervalMs / 1000f);
        if (BindSceneObject.Alive() is not { } bound)
            return;
        for (var i = 0; i < trail_count; i++)
        {
            var copy = new SceneObject($"trail{i}");
            copy.Transform.SetParent(Transform);
            _trails.Add([.. bound.AllBelow<Figure>().Select(figure => Trail_control.Create(copy.Transform, figure, color_trail))]);
        }
    }

    protected override void OnStart()
    {
        if (_trails.Count == 0)
            Init();
    }

    protected override void OnLateUpdate()
    {
        wait -= Time.Delta;
        if (wait > 0 || _trails.Count == 0 || BindSceneObject.Alive() is not { Transform.Position: var place })
            return;
        wait = IntervalMs / 1000f;
        if (Vector3.Distance(place, lastPosition) < 0.00001f)
            return;
        lastPosition = place;
        foreach (var part in _trails[next])
            part.Init(trail_disappear_speed, trail_alpha);
        next = (next + 1) % _trails.Count;
    }

    protected override void OnDestroyed() => Clear();

    private void Clear()
    {
        foreach (var part in _trails.SelectMany(static parts => parts))
            part.Alive()?.Transform.Parent?.Owner.Destroy();
        _trails.Clear();
    }
}

/// <summary>A figure's pose of a moment ago, which fades.</summary>
public sealed class Trail_control : Component
{
    private const float Gone = 0.01f, Rim = 0.03f, Behind = 0.01f;

    private Figure target_obj = null!, picture = null!;
    private Vector3 place;
    private float disappear_speed, alpha;

    internal static Trail_control Create(Transform copy, Figure target, Color color)
    {
        var part = new SceneObject(target.Name) { Active = false };
        part.Transform.SetParent(copy);
        var picture = part.Add<Figure>();
        (picture.Color, picture.RimColor, picture.RimWidth) = (color, color, Rim);
        var control = part.Add<Trail_control>();
        (control.target_obj, control.picture) = (target, picture);
        return control;
    }

    /// <summary>Takes the pose that the figure has now, and begins to fade.</summary>
    internal void Init(float speed, float opacity)
    {
        if (target_obj.IsGone())
            return;
        (disappear_speed, alpha) = (speed, opacity);
        place = target_obj.Transform.Position + (Camera.Main?.Transform.Forward ?? default) * Behind;
        (Transform.Rotation, Transform.LocalScale) = (target_obj.Transform.Rotation, target_obj.Transform.WorldScale);
        picture.Freeze(target_obj);
        Owner.Active = true;
        Show();
    }

    protected override void OnLateUpdate()
    {
        alpha -= alpha * Math.Clamp(disappear_speed * Time.Delta, 0, 1);
        Owner.Active = alpha >= Gone;
        Show();
    }

    private void Show()
    {
        // It stays there, even if all of this hangs on the one who moves.
        Transform.Position = place;
        picture.Material.BaseColor = Color.White.WithAlpha(alpha);
    }
}
