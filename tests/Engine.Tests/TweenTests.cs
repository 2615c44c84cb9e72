/*
 * Checks tweens of transforms, colours and text by stepping a world through frames of known
 * length. Starting a tween only registers it: values change when the world steps, or at once
 * through Finish. A tween can be awaited, and the result tells whether it arrived or was replaced
 * or lost its target. Most checks compare a value after a number of steps with what the duration
 * and easing give for that time.
 */
namespace Engine.Tests;

public sealed class TweenTests : IDisposable
{
    private readonly World world = new();
    /// <summary>
    /// Initialisers run in textual order, so the world exists before the object that it is to move.
    /// </summary>
    private readonly Transform thing = new SceneObject("thing").Transform;

    public void Dispose() => world.Dispose();

    private sealed class Lamp : Component, IColored
    {
        public Color Color { get; set; } = Color.Red;
    }

    /// <summary>
    /// With the default of 0.1 s, the number of frames reads as tenths of a second.
    /// </summary>
    private void Step(int frames, float seconds = 0.1f)
    {
        for (var i = 0; i < frames; i++)
            world.Step(seconds);
    }

    [Fact]
    public void It_begins_in_the_next_tween_stage_and_arrives_exactly()
    {
        var arrived = 0;
        var move = thing.MoveTo(new(10, 0, 0), 0.5f).Then(() => arrived++);
        Assert.Equal(Vector3.Zero, thing.Position);
        Step(1);
        // The first step already counts in full: t = 0.1 / 0.5 = 0.2, and the default easing gives
        // 1 - 0.8² = 0.36 of the way to 10.
        Assert.Equal(3.6f, thing.Position.x, 4);
        // After four steps in all 0.4 s of 0.5 have passed; the two that follow go beyond the end,
        // and the callback must still run just once.
        Step(3);
        Assert.True(move.IsPlaying);
        Step(2);
        Assert.Equal(new(10, 0, 0), thing.Position);
        Assert.Equal((1, false, true), (arrived, move.IsPlaying, move.HasArrived));
    }

    [Fact]
    public void Without_duration_it_still_waits_for_the_tween_stage()
    {
        thing.RotateTo(new Vector3(0, 90, 0), 0);
        Assert.Equal(Vector3.Forward, thing.Forward);
        Step(1);
        Assert.True(Vector3.Distance(Vector3.Right, thing.Forward) < 1e-5f);
    }

    [Fact]
    public void One_that_is_made_anew_each_frame_still_gets_there()
    {
        for (var i = 0; i < 40; i++)
        {
            // Each new tween starts from where the last one left the object. One frame is 1/9 of
            // 0.15 s, which covers about 21% of the rest, so after 40 frames less than a
            // thousandth remains.
            thing.MoveTo(new(1, 0, 0), 0.15f).Unscaled();
            world.Step(1 / 60f);
        }
        Assert.Equal(1, thing.Position.x, 2);
    }

    [Fact]
    public void A_new_one_replaces_the_old_one_of_the_same_property()
    {
        var log = new List<string>();
        // Awaiting yields true on arrival and false when another tween has taken over the
        // property.
        async Task Go(float x) => log.Add($"{x} {await thing.MoveTo(new(x, 0, 0), 0.2f)}");
        _ = Go(1);
        var grown = thing.ScaleTo(2, 0.2f);
        _ = Go(2);
        // Being replaced does not resume the first waiter at once; both lines are logged while the
        // world steps.
        Assert.Empty(log);
        Step(3);
        Assert.Equal(["1 False", "2 True"], log);
        // The scale is another property, so the second move leaves its tween alone.
        Assert.Equal((2f, 2f), (thing.Position.x, thing.LocalScale.x));
        Assert.True(grown.HasArrived);
    }

    [Fact]
    public void Delay_time_scale_and_swing()
    {
        var lamp = new SceneObject("lamp").Add<Lamp>();
        lamp.FadeTo(0, 0.2f).After(0.3f);
        thing.LocalMoveYTo(40, 1).With(Ease.Linear).Swing();
        Step(2);
        // This falls into the delay, at 0.2 s of 0.3, so the fade must not have touched the colour
        // yet.
        lamp.Color = lamp.Color.WithAlpha(0.5f);
        Step(1);
        world.Time.Scale = 0;
        thing.LocalMoveXTo(1, 0.3f).Unscaled();
        // With a time scale of 0 the delayed fade and the swing stand still, while the unscaled
        // move gets its 0.5 s and arrives.
        Step(5);
        Assert.Equal((0.5f, 1f), (lamp.Color.a, thing.LocalPosition.x));
        world.Time.Scale = 1;
        Step(2);
        // Scaled time is now 0.5 s, the delay of 0.3 plus the fade of 0.2. Only alpha has changed.
        Assert.Equal(new Color(1, 0, 0, 0), lamp.Color);
        Step(10);
        // At 1.5 s of scaled time the swing is halfway back from 40, and a second later it is
        // halfway up again, so both checks read 20.
        Assert.Equal(20, thing.LocalPosition.y, 3);
        Step(10);
        Assert.Equal(20, thing.LocalPosition.y, 3);
    }

    [Fact]
    public void It_ends_silently_with_its_target()
    {
        var called = false;
        var move = thing.MoveTo(new(1, 0, 0), 1).Then(() => called = true);
        async Task<bool> Wait() => await move;
        var waiting = Wait();
        Step(1);
        thing.Owner.Destroy();
        // The await must end with false when the target is destroyed, or the waiting code would
        // hang. The callback stays silent even after 2 s, twice the duration.
        Assert.False(world.Complete(waiting));
        Step(20);
        Assert.False(called);
    }

    [Fact]
    public void Finishing_jumps_to_the_end_and_stopping_does_not()
    {
        var log = "";
        // Finish sets the end value and runs the callback on the spot, without any step.
        thing.MoveTo(new(1, 0, 0), 1).Then(() => log += "moved ").Finish();
        Assert.Equal((1f, "moved "), (thing.Position.x, log));

        var back = thing.MoveTo(default, 1).Then(() => log += "back ");
        Step(5);
        var half = thing.Position;
        thing.StopTweens();
        // A stopped tween is over, so finishing it later neither moves the object nor runs its
        // callback.
        back.Finish();
        Step(10);
        Assert.Equal((half, "moved "), (thing.Position, log));
    }

    [Fact]
    public void A_shaken_object_comes_to_rest_where_it_would_be()
    {
        var farthest = 0f;
        thing.LocalPosition = new(100, 50, 0);
        var shake = thing.Shake(0.5f, strength: 10);
        for (var i = 0; i < 10; i++)
        {
            world.Step(1 / 60f);
            farthest = MathF.Max(farthest, Vector3.Distance(thing.LocalPosition, new(100, 50, 0)));
        }
        // The lower bound shows that the object really moves; the upper one is the strength plus
        // room for rounding.
        Assert.InRange(farthest, 3, 10.01f);
        // The second shake starts while the first, 1/6 s into its 0.5 s, still displaces the
        // object. It must settle at the true place, not at the displaced one.
        shake = thing.Shake(0.1f, strength: 10);
        Step(2, 0.06f);
        Assert.False(shake.IsPlaying);
        Assert.True(Vector3.Distance(thing.LocalPosition, new(100, 50, 0)) < 1e-3f, thing.LocalPosition.ToString());
    }

    [Fact]
    public void Text_is_typed_without_its_tags_and_whole_when_stopped()
    {
        var root = SceneObject.Detached("canvas", rectangle: true);
        root.Enter(world.Scenes.Active);
        var label = root.Add<Label>();
        label.Text = "old";
        label.TypeTo("<color=red>青岚</color>谷的清晨", 0.6f);
        Assert.Equal(0, label.Shown);
        Step(3);
        // Without the tags the text has six characters, so half of the 0.6 s shows three.
        Assert.Equal(3, label.Shown);
        // Stopping before any step still puts the new text in, and int.MaxValue takes away the
        // limit on what is shown.
        label.TypeTo("再见", 1).Stop();
        Assert.Equal(("再见", int.MaxValue), (label.Text, label.Shown));
        label.TypeTo("再见", 0.2f);
        Step(3);
        Assert.Equal(int.MaxValue, label.Shown);
    }

    /// <summary>
    /// A change of at most 0.03 per thousandth allows a slope of 30, enough for steep curves such
    /// as the elastic one, while a sudden jump fails.
    /// </summary>
    [Theory]
    [InlineData(Ease.Linear), InlineData(Ease.Out), InlineData(Ease.In), InlineData(Ease.InOut)]
    [InlineData(Ease.Snap), InlineData(Ease.OutBack), InlineData(Ease.OutElastic)]
    public void Curves_begin_at_0_and_end_at_1(Ease ease)
    {
        Assert.Equal(0, ease.At(0), 5);
        Assert.Equal(1, ease.At(1), 5);
        // No jumps on the way, at the ends least of all.
        for (var t = 0f; t < 1; t += 0.001f)
            Assert.InRange(ease.At(t + 0.001f) - ease.At(t), -0.03f, 0.03f);
    }

    [Fact]
    public void Warm_tweens_allocate_nothing()
    {
        // Each call replaces the tweens of the call before, so starting, replacing and stepping
        // are all measured.
        void Frame()
        {
            thing.MoveTo(new(1, 0, 0), 0.15f);
            thing.RotateTo(Quaternion.Identity, 0.2f);
            world.Step();
        }
        Assert.Equal(0, Allocation.Of(Frame));
    }
}
