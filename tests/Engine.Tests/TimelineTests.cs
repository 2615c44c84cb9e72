/*
 * Checks Director and the tracks it plays: clips of a game's own, signals, animation, sound and
 * control of other objects, and at the end the same things written as content files. Most tests
 * set a Timeline, call Play and move time on with Step, which advances the World by 0.1 seconds a
 * frame unless told otherwise. Line clips and the Stopped event write to one shared log, so their
 * order can be compared as a single text. Read returns that text and empties the log, so a later
 * check sees what came since.
 */
using Engine.Tests.Content;

namespace Engine.Tests;

public sealed class DirectorTests : IDisposable
{
    /// <summary>
    /// Field initializers run from top to bottom, so the world exists before the director's
    /// SceneObject is made, which is given no world.
    /// </summary>
    private readonly World world = new();
    private readonly Director director = new SceneObject("director").Add<Director>();
    private readonly List<string> log = [];

    public DirectorTests() => director.Stopped += _ => log.Add("stopped");

    public void Dispose() => world.Dispose();

    private sealed class Lines : TimelineTrack<Line>;

    /// <summary>A clip of the game's own: somebody speaks, and the timeline waits until all is said.</summary>
    private sealed class Line : TimelineClip
    {
        public string Text = "";
        public List<string> Log = [];
        public bool Holds;
        protected internal override ClipBehaviour CreateBehaviour(Director director, SceneObject target) => new Speaker();
    }

    private sealed class Speaker : ClipBehaviour
    {
        private Line Line => (Line)Clip;
        /// <summary>
        /// Position is read during the call, so the log tells the moment on the timeline and not
        /// the end of the frame.
        /// </summary>
        private void Write(string what) => Line.Log.Add($"{Line.Text} {what} {Director.Position:0.##}");
        protected internal override void OnCreated() => Line.Log.Add(Line.Text + " created");
        protected internal override void OnPlay() => Write("begins");
        protected internal override void OnEnd()
        {
            Write("ends");
            // A speed of 0 set from within the callback must stop the director right there, even
            // in the middle of a frame.
            if (Line.Holds)
                Director.Speed = 0;
        }
        protected internal override void OnPause() => Write("left");
        protected internal override void OnDestroyed() => Line.Log.Add(Line.Text + " destroyed");
    }

    /// <summary>
    /// Hands the test's own log to the clip, so that clips and the director write into the same
    /// list.
    /// </summary>
    private Line Say(string text, double start, double duration, bool holds = false) =>
        new() { Text = text, Start = start, Duration = duration, Holds = holds, Log = log };

    private void Step(int frames = 1, float seconds = 0.1f)
    {
        for (var i = 0; i < frames; i++)
            world.Step(seconds);
    }

    private string Read()
    {
        var text = string.Join(", ", log);
        log.Clear();
        return text;
    }

    [Fact]
    public void Clips_hear_of_everything_in_order_however_long_a_frame_takes()
    {
        director.Timeline = new() { Tracks = [new Lines { Clips = [Say("a", 0, 0.3), Say("b", 0.3, 0.1), Say("c", 0.35, 0.5)] }] };
        director.Play();
        Assert.Equal("a created, b created, c created", Read());
        Step();
        Assert.Equal("a begins 0", Read());
        Step(1, 0.5f);
        // The frame runs from 0.1 to 0.6 and is worked off moment by moment: where a ends and b
        // begins at 0.3, the end comes first. An end is followed by a leave at the same position.
        Assert.Equal("a ends 0.3, a left 0.3, b begins 0.3, c begins 0.35, b ends 0.4, b left 0.4", Read());
        Step(1, 5);
        // Behaviours are destroyed in the reverse order of their creation, and Stopped comes after
        // them.
        Assert.Equal("c ends 0.85, c left 0.85, c destroyed, b destroyed, a destroyed, stopped", Read());
        Step(3);
        Assert.Equal(("", false), (Read(), director.IsPlaying));
        director.Play();
        Step(20);
        Assert.EndsWith("stopped", Read());
    }

    [Fact]
    public void A_clip_can_hold_the_whole_timeline_at_its_end()
    {
        director.Timeline = new() { Tracks = [new Lines { Clips = [Say("a", 0, 0.25, holds: true), Say("b", 0.25, 0.1)] }] };
        director.Play();
        Step(10);
        // The director stands at exactly 0.25 although a second has passed, and still counts as
        // playing. Clip b starts at the same moment but has not begun, and a has not been left, so
        // it can stay on show while the timeline is held.
        Assert.Equal((0.25, true), (director.Position, director.IsPlaying));
        Assert.Equal("a created, b created, a begins 0, a ends 0.25", Read());
        director.Speed = 1;
        Step();
        Assert.StartsWith("b begins 0.25, b ends 0.35, b left 0.35, a left 0.35", Read());
    }

    [Fact]
    public void Pausing_stopping_and_switching_off_leave_the_clip()
    {
        director.Timeline = new() { Tracks = [new Lines { Clips = [Say("a", 0, 1)] }] };
        director.Play();
        Step(2);
        director.Pause();
        Step(2);
        director.Play();
        Step(2);
        // Pausing leaves the clip without ending or destroying it, and going on begins it again at
        // 0.2 with the same behaviour.
        Assert.Equal("a created, a begins 0, a left 0.2, a begins 0.2", Read());
        director.Owner.Active = false;
        // Switching the owner off cleans up at once, without a step. Play has no effect while it
        // is off.
        Assert.Equal("a left 0.4, a destroyed, stopped", Read());
        director.Play();
        Assert.False(director.IsPlaying);
    }

    [Theory]
    [InlineData(WrapMode.Loop, true, 0.2)]
    [InlineData(WrapMode.Hold, false, 0.5)]
    [InlineData(WrapMode.None, false, 0)]
    public void Wrap_modes(WrapMode wrap, bool plays, double position)
    {
        director.Timeline = new() { Tracks = [new Lines { Clips = [Say("a", 0, 0.5)] }] };
        director.Wrap = wrap;
        director.Play();
        // Twelve steps make 1.2 seconds on a timeline of 0.5: Loop comes to 1.2 - 2 * 0.5 = 0.2,
        // Hold stays at the end, and None goes back to the start.
        Step(12);
        Assert.Equal((plays, position), (director.IsPlaying, Math.Round(director.Position, 3)));
    }

    [Fact]
    public void Clocks_follow_the_time_scale_or_not()
    {
        director.Timeline = new() { Tracks = [new Lines { Clips = [Say("a", 0, 9)] }] };
        director.Play();
        world.Time.Scale = 0.5f;
        Step(2);
        // Two steps of 0.1 at half speed give 0.1. The unscaled clock then adds a full 0.1, and
        // the manual one adds nothing.
        Assert.Equal(0.1, director.Position, 5);
        director.Clock = DirectorClock.Unscaled;
        Step();
        Assert.Equal(0.2, director.Position, 5);
        director.Clock = DirectorClock.Manual;
        Step();
        Assert.Equal(0.2, director.Position, 5);
    }

    [Fact]
    public void Signals_reach_the_receiver_and_reactions_can_be_replaced()
    {
        var receiver = director.Owner.Add<SignalReceiver>();
        receiver.Reactions = [new() { Signal = "hit", Happened = () => log.Add("old") }, new() { Signal = "miss" }];
        // Replaced after the receiver got its reactions, so the signal must look up the action
        // when it arrives.
        receiver.Reactions[0].Happened = () => log.Add($"hit {director.Position:0.##}");
        director.Timeline = new()
        {
            Tracks = [new SignalTrack { Clips = [new() { Signal = "hit" }, new() { Signal = "other", Start = 0.1 }, new() { Signal = "hit", Start = 0.25 }] }],
        };
        director.Wrap = WrapMode.Loop;
        director.Play();
        Step(3);
        // The last signal makes the timeline 0.25 long. The third step runs from 0.2 past the end
        // to 0.05 of the next round, so it meets the signal at the end and the one at 0. Other has
        // no reaction and is passed over.
        Assert.Equal("hit 0, hit 0.25, hit 0", Read());
    }

    [Fact]
    public void A_timeline_lies_over_the_controller_by_its_weight()
    {
        var hero = new SceneObject("hero");
        var body = new SceneObject("body", hero.Transform).Add<Body>();
        AnimationClip idle = new() { Name = "idle", Loops = true }, slash = new() { Name = "slash", Length = 0.6f }, kick = new() { Name = "kick", Length = 0.6f };
        hero.Add<Animator>().Controller = new() { States = [new() { Name = "idle", Clip = idle }] };
        director.Timeline = new() { Tracks = [new AnimationTrack { Name = "body", Clips = [new() { Clip = slash }, new() { Clip = kick, Start = 0.4 }] }] };
        director.Bind("body", hero);
        director.AnimationWeight = 0.25f;
        director.Play();
        Step(2);
        // The controller keeps the share that the timeline's weight leaves: 1 - 0.25 = 0.75.
        Assert.Equal("idle 0.75, slash 0.25 at 0.2", body.Shows);
        director.AnimationWeight = 1;
        Step(3);
        // Slash lasts until 0.6 and kick starts at 0.4, so they fade into each other over 0.2. At
        // 0.5 they are halfway, and kick is 0.5 - 0.4 = 0.1 in. With a weight of 1 the controller
        // has no share left.
        Assert.Equal("kick 0.5 at 0.1, slash 0.5 at 0.5", body.Shows);

        // A seek: the old place fades out while the new one fades in.
        (director.EchoPosition, director.EchoWeight, director.Position) = (director.Position + 0.2, 0.75f, 0);
        Step();
        // The right side of the tuple is read before anything is set, so the echo starts from the
        // old position, 0.5 + 0.2 = 0.7. The step moves both places on: the new one to 0.1, the
        // echo to 0.8, which is 0.4 into kick.
        Assert.Equal("slash 0.25 at 0.1, kick 0.75 at 0.4", body.Shows);
        director.EchoWeight = 0;
        Step(20);
        Assert.Equal("idle 1", body.Shows);
    }

    [Fact]
    public void Moments_are_those_of_the_body_that_moves()
    {
        var hero = new SceneObject("hero");
        director.Bind("body", hero);
        var body = new SceneObject("body", hero.Transform).Add<Body>();
        // The clip played is attack, which has no events of its own. Body answers that name with
        // this one, so its moments and length are the ones that count.
        body.Own = new() { Name = "slash", Length = 0.5f, Events = [new(0, "draw"), new(0.25f, "hit"), new(0.5f, "late")] };
        var log = new List<string>();
        var start = world.Time.Now;
        var mixer = hero.Add<HybridMixer>();
        mixer.Animator.Happened += moment => log.Add($"{moment.Name} {world.Time.Now - start:0.0}");
        var attack = new AnimationClip { Name = "attack" };
        mixer.Play(attack).Ended = () => log.Add("over");
        Step(7);
        // A moment is told in the first step that reaches it, so 0.25 shows up at 0.3.
        Assert.Equal(["draw 0.1", "hit 0.3", "late 0.5", "over"], log);

        // A timeline begins within the clip, at twice its speed, and cuts off its end.
        (start, _) = (world.Time.Now, log.RemoveAll(_ => true));
        // The clip's own time runs from 0.15 to 0.15 + 0.15 * 2 = 0.45, which leaves out draw at 0
        // and late at 0.5. Hit at 0.25 falls on 0.2 + 0.1 / 2 = 0.25 of the timeline and is told
        // at 0.3.
        director.Timeline = new() { Tracks = [new AnimationTrack { Name = "body", Clips = [new() { Clip = attack, Start = 0.2, Duration = 0.15, ClipIn = 0.15f, Speed = 2 }] }] };
        director.Play();
        Step(7);
        Assert.Equal(["hit 0.3"], log);
    }

    private sealed class Body : Component, IPosable
    {
        public AnimationClip? Own;
        public AnimationClip? Clip(string name) => name is "attack" or "slash" ? Own : null;
        public string Shows = "";
        /// <summary>
        /// Keeps the last pose as text. Looping clips are written without their time.
        /// </summary>
        public void Pose(ReadOnlySpan<ClipShare> clips) => Shows = string.Join(", ", clips.ToArray()
            .Select(clip => $"{clip.Clip.Name} {clip.Weight:0.##}{(clip.Clip.Loops ? "" : $" at {clip.Time:0.##}")}"));
        public void LookAt(Vector3 point, float weight) { }
    }

    [Fact]
    public void A_control_clip_shows_its_object_and_leads_the_timeline_on_it()
    {
        var effect = new SceneObject("effect");
        var inner = effect.Add<Director>();
        inner.Timeline = new() { Tracks = [new Lines { Clips = [Say("inner", 0, 0.5)] }] };
        director.Timeline = new() { Tracks = [new ControlTrack { Clips = [new() { Source = "fx", Start = 0.2, Duration = 0.3 }] }] };
        director.SetReference("fx", effect);
        director.Play();
        // Play hides the object at once, since its clip starts later, at 0.2.
        Assert.False(effect.Active);
        Step(4);
        Assert.True(effect.Active);
        // The inner director follows the clip's time, 0.4 - 0.2 = 0.2, though nobody called Play
        // on it.
        Assert.Equal(0.2, inner.Position, 3);
        Assert.Equal("inner created, inner begins 0", Read());
        Step(4);
        // The clip ends after 0.3 of the inner 0.5 seconds, so the inner line is left without
        // having ended. The object is active again afterwards.
        Assert.Equal("inner left 0.3, inner destroyed, stopped", Read());
        Assert.True(effect.Active);
    }

    [Fact]
    public void Sounds_begin_and_end_with_their_clips()
    {
        // At 8000 samples a second these last 1 and 2 seconds.
        AudioClip gong = new(new short[8000], 1, 8000), flute = new(new short[16000], 1, 8000);
        var source = director.Owner.Add<AudioSource>();
        director.Timeline = new() { Tracks = [new AudioTrack { Clips = [new() { Clip = gong, Start = 0.1 }, new() { Clip = flute, Start = 0.8, Duration = 0.6 }] }] };
        director.Play();
        Step(5);
        Assert.Equal((gong, true), (source.Clip, source.IsPlaying));
        Step(5);
        // At 1.0 the gong would still have 0.1 to go, but the clip that began later takes over the
        // source.
        Assert.Equal((flute, true), (source.Clip, source.IsPlaying));
        Step(1);
        director.Pause();
        Assert.False(source.IsPlaying);
        director.Play();
        Step(1);
        // The sound is taken up where the timeline stood, at 1.1 - 0.8 = 0.3. The step after that
        // moves the timeline but not the source's position.
        Assert.Equal(0.3f, source.Position, 0.001f);
        Step(3);
        // The timeline is over at 0.8 + 0.6 = 1.4 and cuts off the flute, which has 2 seconds of
        // sound.
        Assert.Equal((false, false), (source.IsPlaying, director.IsPlaying));
    }

    [Fact]
    public void Warm_playing_allocates_nothing()
    {
        // The looping clip and its huge duration keep the director in steady play while
        // allocations are measured.
        director.Timeline = new() { Tracks = [new AnimationTrack { Clips = [new() { Clip = new() { Loops = true }, Duration = 1e9 }] }] };
        director.Play();
        Assert.Equal(0, Allocation.Of(() => world.Step()));
    }
}

/// <summary>Motion as authors write it.</summary>
public sealed class AuthoredMotionTests : IDisposable
{
    private readonly World world = new();
    private readonly ContentFolder content = new();

    public void Dispose()
    {
        world.Dispose();
        content.Dispose();
    }

    /// <summary>
    /// Stands for a clip type that a game adds. The playable below names its track by class and
    /// sets Strength over the default of 1.
    /// </summary>
    public sealed class Flash : TimelineClip
    {
        public float Strength = 1;
    }

    public sealed class FlashTrack : TimelineTrack<Flash>;

    [Fact]
    public void Controllers_and_timelines_are_short_text()
    {
        content.Write("~/idle.anim", "{Length: 2, Loops: true}")
            .Write("~/slash.anim", "{Length: 0.6, Events: [[0.3, hit]]}")
            .Write("~/Show.anim", "{Length: 0.2, Curves: [{Path: Body, Member: Transform.LocalPosition.y, Keys: [[0, -24], [0.2, 0, Linear]]}]}")
            .Write("~/hero.controller", """
                Parameters: [[Forward], [IsStun, Bool], [Attack, Trigger]]
                States:
                - {Name: stand, Clip: ~/idle.anim}
                - {Name: strike, Clip: ~/slash.anim, Transitions: [{To: stand, AtEnd: true}]}
                Transitions:
                - {To: strike, When: "Attack, !IsStun", Fade: 0}
                """)
            .Write("~/slash.playable", """
                Tracks:
                - {class: AnimationTrack, Name: body, Clips: [{Clip: ~/slash.anim}]}
                - {class: SignalTrack, Clips: [{Start: 0.2, Signal: hit}]}
                - {class: FlashTrack, Name: light, Clips: [{Start: 0.3, Duration: 0.5, Strength: 2}]}
                """)
            .Write("~/hero.prefab", """
                Animator: {Controller: ~/hero.controller}
                Director: {Timeline: ~/slash.playable, PlaysAtOnce: true, Bindings: [{Track: body, Target: Body}]}
                ClipPlayer: {Clips: [~/Show.anim]}
                /Body: {SignalReceiver: {Reactions: [{Signal: hit}]}}
                """);
        // The files are written before the world opens the folder. The sign ~ stands for
        // Assets/BuildSource, under which the prefab is asked for below.
        content.Open(world);
        var hero = world.Assets.Get<SceneObject>("Assets/BuildSource/hero.prefab")!.Instantiate();
        var animator = hero.Get<Animator>()!;
        var happened = "";
        animator.Happened += moment => happened += moment.Name;
        // Set before the first step. The transition needs Attack and no IsStun, which is false
        // unless set, and its fade of 0 changes the state at once.
        animator.SetTrigger("Attack");
        var director = hero.Get<Director>()!;
        // The flash ends last, at 0.3 + 0.5 = 0.8.
        Assert.Equal(0.8, director.Duration, 5);
        Assert.Equal(2, ((Flash)director.Timeline!.Tracks[2].AllClips[0]).Strength);
        Assert.NotNull(hero.Get<ClipPlayer>()!.Play("Show"));
        for (var i = 0; i < 4; i++)
            world.Step(0.1f);
        // After 0.4 seconds strike, 0.6 long, is still running and has passed its event at 0.3.
        // The director plays without a call, through PlaysAtOnce.
        Assert.Equal(("strike", "hit", true), (animator.State, happened, director.IsPlaying));
        // Show lasts 0.2 seconds and lifts the body from -24 to 0, where it stays.
        Assert.Equal(0, hero.Find("Body")!.Transform.LocalPosition.y);
        for (var i = 0; i < 6; i++)
            world.Step(0.1f);
        // At 1.0 strike has gone over to stand by its AtEnd transition, and the timeline of 0.8 is
        // finished.
        Assert.Equal(("stand", false), (animator.State, director.IsPlaying));
    }
}
