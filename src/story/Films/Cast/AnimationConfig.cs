namespace ZiruZudidu;

public sealed class AnimationConfig
{
    public string Name = "";
    public AnimationClip? Clip;
}
