namespace K7.BattleGUI;

/// <summary>One number that jumps up, rises and fades.</summary>
public sealed class FloatingText : Component
{
    /// <summary>It begins above the point, which lies on the figure that it is about.</summary>
    private const float Lift = 125;

    private const float Life = 0.9f, Jump = 0.12f, Rise = 60;

    private Vector3 origin;
    private float age, size;

    public Label m_Text = null!;
    public CanvasGroup m_Group = null!;

    public void Show(string text, Vector3 place, float scale)
    {
        m_Text.Text = text;
        (origin, size, age) = (place, scale, 0);
        Owner.Active = true;
        Transform.SetLast();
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
        Transform.Position = canvas.FromPixels(camera.ToScreen(origin)) + new Vector2(0, Lift + Rise * out2);
        Transform.LocalScale = Vector3.One * (size * (1 + 0.3f * MathF.Max(0, 1 - MathF.Abs(age / Jump * 2 - 1))));
        m_Group.Alpha = Math.Clamp((1 - share) * 3, 0, 1);
    }
}
