namespace Scripts.GameMap;

/// <summary>A note among the things of a scene, for those who build it.</summary>
public sealed class SceneTextNote : Component
{
    public Color m_Color = Color.White;
    public int m_FontSize = 30;
    public int m_ShowDistance = 50;
    public string m_Text = "";
}

/// <summary>A place that authors marked for themselves.</summary>
public sealed class K7MapFlag : Component;

/// <summary>For those who build a scene: somebody to try a place with.</summary>
public sealed class PositionVirtualModel : Component
{
    public string virtualModelName = "";
    public SceneObject? virtualModel;

    public void GenerateTestModel() => virtualModel.Alive()?.Destroy();

    public void DestroyTestModel()
    {
        virtualModel.Alive()?.DestroyNow();
        for (var i = Transform.Children.Count - 1; i >= 0; i--)
            Transform.Children[i].Owner.DestroyNow();
    }
}

/// <summary>For artists: pictures one after another, and figures that turn.</summary>
public sealed class RoleRenderingTest : Component
{
    private const float DegreesPerSecond = 20;

    private int spriteIndex;

    public List<Sprite> sprites = [];
    public SpriteRenderer? sp;
    public List<Transform> roles = [];
    public bool isRoute;

    protected override void OnUpdate()
    {
        if (!isRoute)
            return;
        foreach (var role in roles)
            role.Rotation *= Quaternion.AngleAxis(DegreesPerSecond * Time.Delta, Vector3.Forward);
    }

    public void SwitchSprite()
    {
        if (sprites.Count == 0)
            return;
        spriteIndex = (spriteIndex + 1) % sprites.Count;
        sp?.Sprite = sprites[spriteIndex];
    }

    public void OnRoute() => isRoute = !isRoute;
}

/// <summary>What those who build a scene see of its animations.</summary>
public sealed class MotionMixerEditorPreview : Component
{
    public bool IsPreviewAnimation = true;
    public float PreviewTime;
}
