/*
 * Checks that clips, a controller, a timeline and a prefab written as short text load and play
 * together. The test writes the assets to a content folder, opens it in a world, instantiates the
 * hero prefab and then steps time by tenths of a second. Animator, director and clip player all
 * run on that one clock, so each assertion depends on how much time has passed.
 */
using Engine.Tests.Content;

namespace Engine.Tests;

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

    public sealed class Flash : TimelineClip
    {
        /// <summary>
        /// The default of 1 differs from the 2 in the text, so reading 2 shows that the value was
        /// really loaded.
        /// </summary>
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
        content.Open(world);
        var hero = world.Assets.Get<SceneObject>("Assets/BuildSource/hero.prefab")!.Instantiate();
        var animator = hero.Get<Animator>()!;
        var happened = "";
        animator.Happened += moment => happened += moment.Name;
        animator.SetTrigger("Attack");
        var director = hero.Get<Director>()!;
        // The timeline lasts until its latest clip ends: the flash at 0.3 + 0.5 = 0.8, beyond the
        // 0.6 of the slash.
        Assert.Equal(0.8, director.Duration, 5);
        Assert.Equal(2, ((Flash)director.Timeline!.Tracks[2].AllClips[0]).Strength);
        Assert.NotNull(hero.Get<ClipPlayer>()!.Play("Show"));
        // At 0.4 s the event at 0.3 has passed, but neither the slash (0.6) nor the timeline (0.8)
        // has ended.
        for (var i = 0; i < 4; i++)
            world.Step(0.1f);
        Assert.Equal(("strike", "hit", true), (animator.State, happened, director.IsPlaying));
        Assert.Equal(0, hero.Find("Body")!.Transform.LocalPosition.y);
        // Now 1.0 s have passed, so strike has gone over to stand at its end.
        for (var i = 0; i < 6; i++)
            world.Step(0.1f);
        Assert.Equal(("stand", false), (animator.State, director.IsPlaying));
    }
}
