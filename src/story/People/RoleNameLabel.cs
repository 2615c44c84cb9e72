namespace Scripts.GameMap.UI;

/// <summary>The name over somebody's head: that of the object it hangs on.</summary>
public sealed class RoleNameLabel : Component
{
    private const string Player = "Player";

    public TextRenderer? textName;

    protected override void OnWake()
    {
        textName ??= Owner.GetOrAdd<TextRenderer>();
        textName.Text = Transform.Parent?.Owner.Name is { } name and not Player ? name : "我";
    }

    protected override void OnLateUpdate()
    {
        if (Camera.Main is { } camera && (camera.Transform.Forward with { y = 0 }) is var ahead && !ahead.IsNear(default))
            Transform.Rotation = Quaternion.LookRotation(ahead);
    }
}
