namespace Engine;

/// <summary>One number of one object over the time of a clip.</summary>
public sealed class ClipCurve
{
    /// <summary>The object below the one that plays, "Panel/Title"; empty for that one itself.</summary>
    public string Path { get; set; } = "";

    /// <summary>"CanvasGroup.Alpha", "Transform.LocalPosition.y", "Image.Color.a", "SceneObject.Active".</summary>
    public string Member { get; set; } = "";

    /// <summary>By time.</summary>
    public List<ClipKey> Keys { get; set; } = [];

    public float At(float time)
    {
        if (Keys.Count == 0)
            return 0;
        var next = 0;
        while (next < Keys.Count && Keys[next].Time <= time)
            next++;
        if (next == 0)
            return Keys[0].Value;
        var from = Keys[next - 1];
        if (next == Keys.Count)
            return from.Value;
        var to = Keys[next];
        return from.Value + (to.Value - from.Value) * to.Ease.At((time - from.Time) / (to.Time - from.Time));
    }
}
