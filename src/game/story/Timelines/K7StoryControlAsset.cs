namespace Scripts.GameMap.TimelineExtend;

/// <summary>
/// Somebody speaks, and people move to it. At the end of the clip the whole timeline waits until the player has read it.
/// </summary>
public sealed class K7StoryControlAsset : TimelineClip
{
    /// <summary>At the end of the clip the line goes by itself.</summary>
    public bool m_IsAutoTalk;
    public K7StroyControlAssetType m_ControlType;

    // For a single line.

    public string TalkContent = "";

    /// <summary>Whose animator gets the commands: the name of an object, or "$" and its key in the group "AVG" of the map.</summary>
    public string m_BindAnimatorPath = "";

    /// <summary>One a line: "Wave" fires a trigger, "Run:1" sets a bool.</summary>
    public string m_AnimatorTrigger = "";

    /// <summary>For several lines: "dialog=来了？,anim=$Hero@Wave", one below the other.</summary>
    public string m_DialogSets = "";

    /// <summary>Kept with old timelines.</summary>
    public bool m_JumpToEndWhenFinished = true;

    protected override ClipBehaviour CreateBehaviour(Director director, SceneObject target) => new K7StoryPlayable();
}
