/*
 * Checks how talk clips on a timeline hold up its director. The constructor sets up the talk
 * panel, a hero with two animator switches and the binding under which scripts find him. Play puts
 * one talk clip on a new timeline and starts it; the tests then click or wait and compare the
 * director's position with the time that has passed.
 */
using Scripts.GameMap.TimelineExtend;

namespace Story.Tests;

public sealed class StoryTimelineTests : ScreenTest
{
    private readonly DialogPanelUI panel;
    private readonly Animator hero;
    private readonly Director director;

    public StoryTimelineTests()
    {
        panel = World.Assets.Get<DialogPanelUI>("Assets/BuildSource/Prefabs/Map/DialogPanel.prefab")!.Instantiate();
        hero = new SceneObject("hero").Add<Animator>();
        hero.Controller = new() { Parameters = [new() { Name = "Wave", Kind = ParameterKind.Bool }, new() { Name = "Run", Kind = ParameterKind.Bool }], States = [new() { Name = "idle", Clip = new AnimationClip() }] };
        new SceneObject("names").Add<SceneObjectBindingV2>().Groups = [new() { Group = "AVG", Bindings = [new() { Key = "Hero", Obj = hero.Owner }] }];
        director = new SceneObject("director").Add<Director>();
    }

    [Fact]
    public void The_timeline_waits_at_the_end_of_a_line_until_it_is_read()
    {
        // Each line of the trigger text names a switch and a value: Wave:1 turns it on, while
        // Run:2 leaves it off.
        Play(new() { Duration = 1, TalkContent = "碑上没有字。", m_BindAnimatorPath = "hero", m_AnimatorTrigger = "Wave:1\nRun:2" });
        Wait(5);
        // The director still counts as playing but stands at the end of the clip. After the click
        // it goes on from there, so 1.5 seconds later it is at 2.5.
        Assert.Equal((1.0, true, true, false), (director.Position, director.IsPlaying, hero.GetBool("Wave"), hero.GetBool("Run")));
        panel.OnClicked();
        Wait(1.5f);
        Assert.Equal(2.5, director.Position, 0.1);
    }

    [Fact]
    public void A_line_that_was_read_in_time_or_goes_by_itself_holds_nothing_up()
    {
        Play(new() { Duration = 1, TalkContent = "走。" });
        Wait(0.5f);
        panel.OnClicked();
        Wait(1);
        // Read at 0.5 seconds, the line doesn't stop the director at 1, so the position equals the
        // 1.5 seconds that have passed.
        Assert.Equal(1.5, director.Position, 0.1);
        Play(new() { Duration = 1, TalkContent = "走。", m_IsAutoTalk = true });
        Wait(0.9f);
        Assert.True(panel.dialogPanel.Active);
        Wait(0.6f);
        Assert.Equal((1.5, false), (Math.Round(director.Position, 1), panel.dialogPanel.Active));
    }

    [Fact]
    public void A_script_is_read_line_by_line()
    {
        // Each line of the script is one step. A switch without a value is turned on, and the
        // empty line between the steps is skipped.
        Play(new() { Duration = 1, m_ControlType = K7StroyControlAssetType.Multi, m_DialogSets = "dialog=来了？,anim=$Hero@Wave\r\n\r\nanim=$Hero@Run:1,dialog=走吧。" });
        Wait(0.1f);
        Assert.Equal(("来了？", true, false), (panel.dialogText.Text, hero.GetBool("Wave"), hero.GetBool("Run")));
        panel.OnClicked();
        Assert.Equal(("走吧。", true), (panel.dialogText.Text, hero.GetBool("Run")));
        Wait(2);
        // The second line hasn't been read, so the director is held at the end of the clip.
        Assert.Equal(1, director.Position);
    }

    private void Play(K7StoryControlAsset clip)
    {
        // The signal at 10 makes the timeline longer than the talk, so a stop at 1 can only mean
        // waiting and not the end.
        director.Timeline = new() { Tracks = [new StoryControlTrack { Clips = [clip] }, new SignalTrack { Clips = [new() { Start = 10 }] }] };
        director.Play();
    }
}
