namespace K7.BattleGUI;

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
