namespace ZiruZudidu;

/// <summary>Ways to move the lips; each time another.</summary>
public sealed class DialogHeadTalkAnimationConfig
{
    public List<DialogHeadAnimationConfig> Clips = [];
}
