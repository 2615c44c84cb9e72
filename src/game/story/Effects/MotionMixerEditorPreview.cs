namespace Scripts.GameMap;

/// <summary>What those who build a scene see of its animations.</summary>
public sealed class MotionMixerEditorPreview : Component
{
    public bool IsPreviewAnimation = true;
    public float PreviewTime;
}
