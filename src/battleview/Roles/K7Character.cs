using System.Collections;

namespace K7.BattleGUI;

/// <summary>Lets the model below it flash, as somebody does who is struck.</summary>
public sealed class K7Character : Component
{
    private const string Shader = "K7CharacterShader";

    private readonly Dictionary<Material, Color> colors = [];
    private bool _isBlinking;

    /// <summary>The face of the model.</summary>
    public Transform? face;

    [NotAuthored] public List<Material> mats = [];

    protected override void OnStart() => Init();

    /// <summary>Looks for the parts of the model again. Call it after the model was exchanged.</summary>
    public void Init()
    {
        mats.Clear();
        foreach (var part in Owner.AllBelow<Drawable>())
        {
            if (part.Material.Shader == Shader)
                mats.Add(part.Material);
        }
    }

    /// <summary>Ignored while another blink lasts.</summary>
    public void BlinkColor(Color color, float duration, BlinkColorMode mode)
    {
        if (duration == 0 || _isBlinking)
            return;
        _isBlinking = true;
        StartRoutine(Blink(color, duration, mode));
    }

    // Ends with its object, so colours must not stay behind.
    protected override void OnDisabled() => Restore();

    private IEnumerator Blink(Color color, float duration, BlinkColorMode mode)
    {
        foreach (var material in mats)
        {
            colors.TryAdd(material, material.BaseColor);
            var own = material.BaseColor;
            material.BaseColor = mode == BlinkColorMode.ColorSwitch ? color : new(own.r + color.r, own.g + color.g, own.b + color.b, own.a + color.a);
        }
        yield return Wait.For(duration);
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
