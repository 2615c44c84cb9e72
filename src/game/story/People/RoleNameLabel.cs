namespace Scripts.GameMap.UI;

/// <summary>The name over somebody's head: that of the object it hangs on.</summary>
public sealed class RoleNameLabel : Component
{
    private const string Player = "Player";

    /// <summary>Names are equally large on the screen, as if all stood at this depth. Further away than the other, they would only be in the way.</summary>
    private const float Depth = 11.6f, Furthest = 27;

    public TextRenderer? textName;

    protected override void OnWake()
    {
        textName ??= Owner.GetOrAdd<TextRenderer>();
        textName.Text = Transform.Parent?.Owner.Name is { } name and not Player ? name : "我";
    }

    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { } camera)
            return;
        var ahead = camera.Transform.Forward with { y = 0 };
        if (!ahead.IsNear(default))
            Transform.Rotation = Quaternion.LookRotation(ahead);
        var depth = camera.DepthOf(Transform.Position);
        textName!.Enabled = depth is > 0 and < Furthest;
        Transform.LocalScale = Vector3.One * MathF.Max(0.1f, depth / Depth);
    }
}
