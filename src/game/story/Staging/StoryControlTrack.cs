namespace Scripts.GameMap.TimelineExtend;

/// <summary>What is said during a timeline of a map.</summary>
public sealed class StoryControlTrack : TimelineTrack<K7StoryControlAsset>;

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

public enum K7StroyControlAssetType
{
    Single = 0,

    /// <summary>A script of several lines.</summary>
    Multi = 1,
}

/// <summary>A <see cref="K7StoryControlAsset"/> while its timeline plays.</summary>
public sealed class K7StoryPlayable : ClipBehaviour
{
    private const string Group = "AVG", Dialog = "dialog=", Animation = "anim=";

    private bool isEnter, isCut, pass;

    private K7StoryControlAsset Asset => (K7StoryControlAsset)Clip;

    protected override void OnPlay()
    {
        if (isEnter)
            return;
        isEnter = true;
        Enter().Forget();
    }

    protected override void OnEnd()
    {
        if (Asset.m_IsAutoTalk)
        {
            isCut = true;
            World.Current.Scenes.First<DialogPanelUI>()?.ForceFinishDialog();
        }
        else if (!pass)
            Director.Speed = 0;
    }

    private async Task Enter()
    {
        try
        {
            if (Asset.m_ControlType == K7StroyControlAssetType.Multi)
            {
                foreach (var line in Asset.m_DialogSets.Split('\n').TakeWhile(_ => !isCut))
                    await PlaySingleLine(line.Trim('\r', '\n'));
                return;
            }
            if (Asset.m_BindAnimatorPath.Length > 0 && Asset.m_AnimatorTrigger.Length > 0)
                DoExecuteAnimatorCmd(Asset.m_BindAnimatorPath, Asset.m_AnimatorTrigger);
            await Say(Asset.TalkContent);
        }
        finally
        {
            Next();
        }
    }

    private async Task PlaySingleLine(string line)
    {
        var said = "";
        foreach (var part in line.Split(','))
        {
            if (part.StartsWith(Dialog, StringComparison.Ordinal))
                said = part.Replace(Dialog, "", StringComparison.Ordinal);
            else if (part.StartsWith(Animation, StringComparison.Ordinal) && part.Replace(Animation, "", StringComparison.Ordinal).Split('@') is [var path, var commands, ..])
                DoExecuteAnimatorCmd(path, commands);
        }
        await Say(said);
    }

    private static Task Say(string line) => line.Length == 0 ? Task.CompletedTask : Staging.DialogPanel.Show(null, line);

    /// <summary>Everything was read: the timeline goes on, if it waits.</summary>
    private void Next()
    {
        pass = true;
        if (Director.Speed == 0)
            Director.Speed = 1;
    }

    private void DoExecuteAnimatorCmd(string path, string commands)
    {
        var thing = GetAVGBindingObjectFromPath(path);
        if (thing is null)
            EngineConsole.Error($"错误，找不到动画物体[{path}]来执行动作指令{commands}!{GetClipTimeString()}");
        else if (!thing.Active)
            EngineConsole.Error($"错误，找到了[{path}]，但他是隐藏的，无法执行动作指令{commands}!{GetClipTimeString()}");
        else if (thing.Get<Animator>() is not { } animator)
            EngineConsole.Error($"错误，找不到动画物体[{path}]来执行动作指令{commands}! {GetClipTimeString()}");
        else
            Command(animator, commands);
    }

    private static void Command(Animator animator, string commands)
    {
        foreach (var command in commands.Split('\n'))
        {
            switch (command.Trim('\r', '\n').Split(':'))
            {
                case [var trigger]: animator.SetTrigger(trigger); break;
                case [var name, var value]: animator.SetBool(name, value.Trim() == "1"); break;
            }
        }
    }

    private SceneObject? GetAVGBindingObjectFromPath(string path)
    {
        if (!path.StartsWith('$'))
            return World.Current.Scenes.Find(path);
        if (SceneObjectBindingV2.Current is not { } bindings)
            EngineConsole.Error("AVG中使用$寻找物体，但没有定义K7GameSceneConfig.SceneObjectBindingV2 " + GetClipTimeString());
        else if (bindings.GetGroup(Group) is not { } group)
            EngineConsole.Error("K7GameSceneConfig.SceneObjectBindingV2没有定义AVG分组 " + GetClipTimeString());
        else
            return group.GetBindingObject(path.Replace("$", "", StringComparison.Ordinal)).Alive();
        return null;
    }

    private string GetClipTimeString() => string.Create(CultureInfo.InvariantCulture, $"片段 时间点：{Clip.Start}, 结束点：{Clip.End}");
}
