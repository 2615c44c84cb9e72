namespace K7.BattleGUI;

/// <summary>
/// Keeps the ground where the backdrop of its camera shows it. On screens wider than the picture the camera enlarges the
/// picture to their width; this brings the field nearer by as much.
/// </summary>
public sealed class FieldLens : Component
{
    /// <summary>The field of view for which the backdrop was painted.</summary>
    public float Painted { get; set; } = 31.5f;

    protected override void OnUpdate()
    {
        if (Get<Camera>() is not { Backdrop: { } backdrop } camera)
            return;
        var narrower = MathF.Min(1, backdrop.Size.x / backdrop.Size.y / (camera.Area.width / camera.Area.height));
        camera.FieldOfView = MathF.Atan(MathF.Tan(Painted * MathF.PI / 360) * narrower) * 360 / MathF.PI;
    }
}
