using System.Collections;

namespace K7.BattleGUI;

/// <summary>Lets the model below it flash, as somebody does who is struck.</summary>
public sealed class K7Character : Component
{
    private const string Shader = "K7CharacterShader";

    private readonly Dictionary<Material, Color> colors = [];
    private readonly List<Drawable> parts = [];
    private bool _isBlinking;

    /// <summary>The face of the model.</summary>
    public Transform? face;

    [NotAuthored] public List<Material> mats = [];

    protected override void OnStart() => Init();

    /// <summary>Looks for the parts of the model again. Call it after the model was exchanged.</summary>
    public void Init()
    {
        mats.Clear();
        parts.Clear();
        Owner.Collect(parts, includeInactive: false);
        foreach (var part in parts)
        {
            if (part.Material.Shader == Shader)
                mats.Add(part.Material);
        }
    }

    /// <summary>Fades while it lasts. Ignored while another does.</summary>
    public void BlinkColor(Color color, float duration, BlinkColorMode mode)
    {
        if (duration == 0 || _isBlinking)
            return;
        _isBlinking = true;
        StartRoutine(Blink(color, duration, mode));
    }

    public void SetOpacity(float opacity)
    {
        foreach (var part in parts)
            part.Material.BaseColor = part.Material.BaseColor.WithAlpha(opacity);
    }

    // Ends with its object, so colours must not stay behind.
    protected override void OnDisabled() => Restore();

    private IEnumerator Blink(Color color, float duration, BlinkColorMode mode)
    {
        foreach (var material in mats)
            colors.TryAdd(material, material.BaseColor);
        for (var left = duration; left > 0; left -= Time.UnscaledDelta)
        {
            // Bright at once, and soon over: many are struck at the same time.
            var share = left / duration * (left / duration);
            foreach (var (material, own) in colors)
                material.BaseColor = mode == BlinkColorMode.ColorSwitch
                    ? color
                    : new(own.r + color.r * share, own.g + color.g * share, own.b + color.b * share, own.a + color.a * share);
            yield return null;
        }
        Restore();
    }

    private void Restore()
    {
        foreach (var (material, color) in colors)
            material.BaseColor = color;
        colors.Clear();
        _isBlinking = false;
    }
}

public enum BlinkColorMode
{
    /// <summary>The blink's colour alone.</summary>
    ColorSwitch,
    /// <summary>The blink's colour added to the model's own.</summary>
    ColorAdd,
}

/// <summary>Lets a model start back from a blow, whatever it does meanwhile.</summary>
public sealed class HitReactionModule : Component
{
    private const float Seconds = 0.2f, PathPerForce = 0.03f;

    private Vector3 hitDir;
    private float left;

    public float hitForce { get; set; } = 1;

    /// <param name="tf">Who was struck; he looks at the one who did it.</param>
    public void Hit(Transform tf) => (hitDir, left) = (tf.Forward * (hitForce * -4), Seconds);

    protected override void OnUpdate()
    {
        if (left <= 0 || Transform.Parent is not { } role)
            return;
        left = MathF.Max(0, left - Time.Delta);
        var share = left / Seconds;
        if (share > 0)
            Transform.Position = role.Position + hitDir * (PathPerForce * share * share);
        else
            Transform.LocalPosition = default;
    }
}
