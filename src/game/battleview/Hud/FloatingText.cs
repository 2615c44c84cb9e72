namespace K7.BattleGUI;

/// <summary>One number that jumps up, rises and fades.</summary>
public sealed class FloatingText : Component
{
    /// <summary>How high a text begins above the point on the figure, so that it clears the name.</summary>
    private const float Lift = 150;

    private const float Life = 0.9f, Jump = 0.12f;

    /// <summary>How much larger it is in the middle of its jump, and what of that its neighbours leave free.</summary>
    private const float Swells = 0.3f, Free = 0.2f;

    /// <summary>How much higher it ends.</summary>
    internal const float Rise = 45;

    /// <summary>Lines are higher than what is written in them.</summary>
    private const float Tight = 0.8f;

    private Vector3 origin;
    private Vector2 aside;
    private double begun;
    private float size;

    public Label m_Text = null!;
    public CanvasGroup m_Group = null!;

    /// <summary>What it covers of the canvas at first.</summary>
    public Rect Room { get; private set; }

    /// <summary>
    /// Where one that begins now would meet it. All rise alike and come to rest, so this one is ahead by what it has risen, and
    /// the other catches up.
    /// </summary>
    public Rect Way => Room with { height = Room.height + Risen };

    /// <summary>In one frame it is the same whoever asks, before and after this text has had its turn.</summary>
    private float Age => (float)(Time.Now - begun);

    /// <summary>Fast at first.</summary>
    private float Risen
    {
        get
        {
            var left = MathF.Max(0, 1 - Age / Life);
            return Rise * (1 - left * left);
        }
    }

    public void Show(string text, Vector3 place, float scale)
    {
        m_Text.Text = text;
        (origin, aside, size, begun) = (place, default, scale, Time.Now);
        Owner.Active = true;
        Transform.SetLast();
        Place();
        var (middle, room) = ((Vector2)Transform.Position, m_Text.TextSize * new Vector2(scale * (1 + Free), scale * Tight));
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
        if (Age >= Life)
            Owner.Active = false;
    }

    protected override void OnLateUpdate() => Place();

    private void Place()
    {
        if (Camera.Main is not { } camera || Owner.GetAbove<Canvas>() is not { } canvas)
            return;
        Transform.Position = canvas.FromPixels(camera.ToScreen(origin)) + aside + new Vector2(0, Lift + Risen);
        Transform.LocalScale = Vector3.One * (size * (1 + Swells * MathF.Max(0, 1 - MathF.Abs(Age / Jump * 2 - 1))));
        m_Group.Alpha = Math.Clamp((1 - Age / Life) * 3, 0, 1);
    }
}
