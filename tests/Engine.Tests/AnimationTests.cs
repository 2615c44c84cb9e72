/*
 * Checks animation from the choice of a clip to the pose that a figure is asked to take. A hero
 * carries the Animator or HybridMixer under test, and a Puppet on a child object writes down the
 * clips and weights it receives. Step moves the world on in tenths of a second, so that expected
 * times and weights can be worked out by hand. Other tests watch scene objects moved by curves,
 * the results of waiting for a clip, and allocations.
 */
namespace Engine.Tests;

public sealed class AnimationTests : IDisposable
{
    private readonly World world = new();
    private readonly SceneObject hero = new("hero");
    private readonly Puppet puppet;

    private static readonly AnimationClip idle = new() { Name = "idle", Length = 2, Loops = true };
    private static readonly AnimationClip run = new() { Name = "run", Length = 0.6f, Loops = true };
    private static readonly AnimationClip wave = new() { Name = "wave", Length = 0.5f };

    /// <summary>
    /// The puppet sits on a child, so whatever plays on the hero has to find it below itself.
    /// </summary>
    public AnimationTests() => puppet = new SceneObject("body", hero.Transform).Add<Puppet>();

    public void Dispose() => world.Dispose();

    /// <summary>Writes down what it is asked to show: "idle 0.25 run 0.75".</summary>
    private sealed class Puppet : Component, IPosable
    {
        public string Shows = "";
        public void Pose(ReadOnlySpan<ClipShare> clips)
        {
            // Each pose replaces the one before, so Shows holds the latest frame and no history.
            Shows = "";
            foreach (var clip in clips)
                Shows += $"{(Shows.Length > 0 ? " " : "")}{clip.Clip.Name} {clip.Weight:0.##}";
        }
        public void LookAt(Vector3 point, float weight) { }
    }

    /// <summary>
    /// Lines is a reference, so a shallow copy of this behaviour still writes into the same list.
    /// The test of the controller relies on that.
    /// </summary>
    private sealed class Diary : StateBehaviour
    {
        public List<string> Lines = [];
        protected internal override void OnEnter(Animator animator) => Lines.Add("enter");
        protected internal override void OnExit(Animator animator) => Lines.Add("exit");
    }

    /// <summary>
    /// Standing leads to running by a fade of 0.4 seconds, and back without one. Waving is a
    /// transition of the controller itself rather than of a state, so it can start while the hero
    /// runs; it ends by itself after 0.5 seconds. The behaviours given are attached to "run".
    /// </summary>
    private static AnimationController Walker(params StateBehaviour[] onRun) => new()
    {
        Name = "walker",
        Parameters =
        [
            new("Speed"),
            new("IsStun", ParameterKind.Bool),
            new("Wave", ParameterKind.Trigger),
        ],
        States =
        [
            new() { Name = "stand", Clip = idle, Transitions = [new() { To = "run", When = "Speed > 0.1, !IsStun", Fade = 0.4f }] },
            new() { Name = "run", Clip = run, Behaviours = [.. onRun], Transitions = [new() { To = "stand", When = "Speed < 0.1", Fade = 0 }] },
            new() { Name = "wave", Clip = wave, Transitions = [new() { To = "stand", AtEnd = true, Fade = 0 }] },
        ],
        Transitions = [new() { To = "wave", When = "Wave", Fade = 0 }],
    };

    private void Step(int frames = 1, float seconds = 0.1f)
    {
        for (var i = 0; i < frames; i++)
            world.Step(seconds);
    }

    [Fact]
    public void A_controller_follows_its_parameters_and_fades_between_its_states()
    {
        var diary = new Diary();
        var animator = hero.Add<Animator>();
        // Parameters may be set before there is a controller, and ones it does not know are passed
        // over, as with "NoSuchThing" below.
        animator.SetBool("IsIdle", true);
        animator.Controller = Walker(diary);
        Step();
        Assert.Equal(("stand", "idle 1"), (animator.State, puppet.Shows));

        animator.SetFloat("Speed", 2);
        animator.SetBool("IsStun", true);
        animator.SetFloat("NoSuchThing", 1);
        Step();
        Assert.Equal("stand", animator.State);
        // ResetTrigger clears a Bool as well, so both parts of "Speed > 0.1, !IsStun" now hold.
        animator.ResetTrigger("IsStun");
        Step(2);
        // Two steps are 0.2 of the fade's 0.4 seconds, hence one half each. State names the new
        // state from the start of the fade.
        Assert.Equal(("run", "idle 0.5 run 0.5"), (animator.State, puppet.Shows));
        Step(3);
        Assert.Equal("run 1", puppet.Shows);

        animator.SetTrigger("Wave");
        Step();
        // The transition uses the trigger up; left standing, it would start the wave again.
        Assert.Equal(("wave", false), (animator.State, animator.GetBool("Wave")));
        // The wave ends within these 0.7 seconds and leads to "stand", from where a Speed of 2
        // leads straight on to "run".
        Step(7);
        Assert.Equal("run", animator.State);
        // Each animator has its own copy of what is attached to a state, but they share what it refers to.
        Assert.Equal(["enter", "exit", "enter"], diary.Lines);

        for (var i = 0; i < 10; i++)
        {
            // With damping, a call moves the value only part of the way, so it is repeated each
            // frame until Speed falls from 2 to below 0.1.
            animator.SetFloat("Speed", 0, damping: 0.3f);
            Step();
        }
        Assert.Equal("stand", animator.State);
    }

    [Fact]
    public void A_broken_transition_is_reported_and_the_rest_works()
    {
        var errors = new List<string>();
        // The event serves the whole process and may bring lines from other threads: hence the
        // lock, and below a search for two lines instead of a comparison of the list.
        void Listen(LineKind kind, string text, string? stack) { lock (errors) errors.Add(text); }
        EngineConsole.Written += Listen;
        var controller = Walker();
        controller.Transitions.Add(new() { To = "fly", When = "Speed > 9" });
        controller.Transitions.Add(new() { To = "run", When = "Sped > 9" });
        // The controller is checked as it is assigned. The listener is gone before the first step,
        // so errors reported later would be missed.
        hero.Add<Animator>().Controller = controller;
        EngineConsole.Written -= Listen;
        Step();
        Assert.Equal("idle 1", puppet.Shows);
        Assert.Contains("Controller walker: there is no state \"fly\"", errors);
        Assert.Contains("Controller walker: there is no parameter \"Sped\"", errors);
    }

    [Fact]
    public void A_single_clip_fades_in_ends_once_and_gives_way_to_the_default()
    {
        var ends = 0;
        var mixer = hero.Add<HybridMixer>();
        mixer.DefaultClip = idle;
        // Without a controller there is nothing to play, which is told by null and not by an
        // exception.
        Assert.Null(mixer.PlayController());
        mixer.PlayDefault();
        Step();

        var state = mixer.Play(wave, 0.2f);
        state.Ended = () => { ends++; mixer.PlayDefault(0.2f); };
        Step();
        // After 0.1 seconds the fade of 0.2 is half done, and the clip of 0.5 seconds has played a
        // fifth.
        Assert.Equal(("idle 0.5 wave 0.5", 0.2f), (puppet.Shows, state.NormalizedTime));
        Step(3);
        Assert.Equal(("wave 1", 0), (puppet.Shows, ends));
        Step(2);
        // The wave ends at 0.5 seconds, and Ended starts the way back from within the step. One
        // step later that fade is half done, with the newer clip named last.
        Assert.Equal(("wave 0.5 idle 0.5", 1), (puppet.Shows, ends));
        Step(5);
        Assert.Equal(("idle 1", 1), (puppet.Shows, ends));
    }

    [Fact]
    public void A_mixer_returns_to_the_controller_it_took_over()
    {
        var animator = hero.Add<Animator>();
        animator.Controller = Walker();
        var mixer = hero.Add<HybridMixer>();
        mixer.Controller.Controller = animator.Controller;
        animator.Controller = null;
        Assert.NotNull(mixer.PlayController());
        // The animator has given its controller away, yet parameters set on it still steer the one
        // in the mixer.
        animator.SetFloat("Speed", 4);
        Step(10);
        Assert.Equal("run 1", puppet.Shows);

        mixer.Play(wave);
        Step(2);
        mixer.Controller.KeepStateOnStop = true;
        mixer.Controller.FadeDuration = 0;
        mixer.PlayController();
        Step();
        // Started afresh, the controller would be at "stand" and need 0.4 seconds of fading. Pure
        // "run" after one step shows that it kept its state.
        Assert.Equal("run 1", puppet.Shows);
    }

    [Fact]
    public void Nobody_waits_for_ever_for_a_replaced_clip()
    {
        var mixer = hero.Add<HybridMixer>();
        var ended = false;
        var first = mixer.Play(wave);
        first.Ended = () => ended = true;
        // The same clip played again gets a state of its own. The first one's Finished then yields
        // false, and its Ended is not called.
        var second = mixer.Play(wave);
        Assert.False(world.Complete(first.Finished));
        Assert.True(world.Complete(second.Finished));
        // A looping clip has no last end, yet waiting for it has to come back too.
        Assert.True(world.Complete(mixer.Play(run).Finished));
        Assert.False(ended);

        var third = mixer.Play(wave);
        hero.Destroy();
        Assert.False(world.Complete(third.Finished));
    }

    [Fact]
    public void Backwards_frozen_and_paused()
    {
        var mixer = hero.Add<HybridMixer>();
        var state = mixer.Play(wave);
        state.Speed = -1;
        Step(2);
        // Going backwards from 0 starts at the clip's end: 0.5 - 0.2 = 0.3.
        Assert.Equal(0.3f, state.Time, 4);
        mixer.IsPaused = true;
        Step();
        Assert.Equal(0.3f, state.Time, 4);
        mixer.IsPaused = false;
        (state.Speed, state.NormalizedTime) = (0, 1);
        // At speed 0 the clip rests on its last moment with full weight instead of ending.
        Step();
        Assert.Equal((0.5f, "wave 1"), (state.Time, puppet.Shows));
    }

    [Fact]
    public void Curves_move_what_they_name_and_events_come_in_time()
    {
        var window = new SceneObject("window");
        var title = new SceneObject("Title", window.Transform);
        var show = new AnimationClip
        {
            Name = "Show", Length = 0.4f, Events = [new(0.2f, "half"), new(0.4f, "end")],
            Curves =
            [
                new() { Path = "Title", Member = "Transform.LocalPosition.y", Keys = [new(0, -24), new(0.4f, 0, Ease.Linear)] },
                new() { Path = "Title", Member = "SceneObject.Active", Keys = [new(0, 0), new(0.2f, 1, Ease.Linear)] },
                new() { Path = "Nothing", Member = "SceneObject.Active" },
            ],
        };
        var player = window.Add<ClipPlayer>();
        player.Clips = [show, wave];
        var log = new List<string>();
        player.Happened += moment => log.Add($"{moment.Name} {player.State!.Time:0.0}");

        Assert.Null(player.Play("Hide"));
        player.Play("Show");
        // Play applies the clip's beginning at once, before any step. The curve for "Nothing"
        // finds no object and must not disturb the others.
        Assert.Equal((-24f, false), (title.Transform.LocalPosition.y, title.Active));
        Step(2);
        // Half of 0.4 seconds brings the height halfway from -24 to 0. The player sits on the
        // window, so it runs on while the title is inactive.
        Assert.Equal((-12f, true, true), (title.Transform.LocalPosition.y, title.Active, player.IsPlaying));
        Step(3);
        Assert.Equal((0f, false), (title.Transform.LocalPosition.y, player.IsPlaying));
        // State must still be there when the last event is raised, since the listener reads its
        // time.
        Assert.Equal(["half 0.2", "end 0.4"], log);
    }

    [Fact]
    public void Warm_figures_allocate_nothing()
    {
        var animator = hero.Add<Animator>();
        animator.Controller = Walker();
        // The usual puppet builds strings for each pose, which would be counted, so a silent one
        // takes its place.
        puppet.Owner.Destroy();
        new SceneObject("silent", hero.Transform).Add<SilentPuppet>();
        void Frame()
        {
            animator.SetFloat("Speed", 1);
            world.Step();
        }
        Assert.Equal(0, Allocation.Of(Frame));
    }

    private sealed class SilentPuppet : Component, IPosable
    {
        public void Pose(ReadOnlySpan<ClipShare> clips) { }
        public void LookAt(Vector3 point, float weight) { }
    }
}
