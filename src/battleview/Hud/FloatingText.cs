namespace K7.BattleGUI;

/// <summary>One number that jumps up, rises and fades.</summary>
public sealed class FloatingText : Component
{
    /// <summary>It begins above the name of whom it is about; the point lies on his figure.</summary>
    private const float Lift = 150;

    private const float Life = 0.9f, Jump = 0.12f, Rise = 60;

    /// <summary>Lines are higher than what is written in them.</summary>
    private const float Tight = 0.8f;

    private Vector3 origin;
    private Vector2 aside;
    private float age, size;

    public Label m_Text = null!;
    public CanvasGroup m_Group = null!;

    /// <summary>What it covers of the canvas at first. All rise alike, so they never meet when these places are apart.</summary>
    public Rect Room { get; private set; }

    public void Show(string text, Vector3 place, float scale)
    {
        m_Text.Text = text;
        (origin, aside, size, age) = (place, default, scale, 0);
        Owner.Active = true;
        Transform.SetLast();
        Place();
        var (middle, room) = ((Vector2)Transform.Position, m_Text.TextSize * (scale * Tight));
        Room = new(middle.x - room.x / 2, middle.y - room.y / 2, room.x, room.y);
    }

    public void MoveTo(Rect room)
    {
        aside += room.Position - Room.Position;
        Room = room;
        Place();
    }

    protected override void OnUpdate()
    {
        age += Time.Delta;
        if (age >= Life)
            Owner.Active = false;
    }

    protected override void OnLateUpdate() => Place();

    private void Place()
    {
        if (Camera.Main is not { } camera || Owner.GetAbove<Canvas>() is not { } canvas)
            return;
        var share = age / Life;
        var out2 = 1 - (1 - share) * (1 - share);
        Transform.Position = canvas.FromPixels(camera.ToScreen(origin)) + aside + new Vector2(0, Lift + Rise * out2);
        Transform.LocalScale = Vector3.One * (size * (1 + 0.3f * MathF.Max(0, 1 - MathF.Abs(age / Jump * 2 - 1))));
        m_Group.Alpha = Math.Clamp((1 - share) * 3, 0, 1);
    }
}
