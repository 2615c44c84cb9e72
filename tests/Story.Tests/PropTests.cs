/*
 * Checks acts that work on the things of a scene: gazes, clips, moods, timelines, fades, carried
 * objects and the change of player. Stage supplies a person at the origin and a marker object six
 * units away, together with the bindings through which the nodes find them. Each test starts an
 * act with DoExecute, lets simulated time pass with Wait or Until, and then compares the scene
 * with what the elapsed time should have produced. Tests that provoke an error clear the list of
 * errors afterwards.
 */
using K7.GameMap;
using ZiruZudidu;

namespace Story.Tests;

/// <summary>Things of a scene that stories move, show and carry, and what people look at.</summary>
public sealed class PropTests : IDisposable
{
    private readonly Stage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void Somebody_looks_at_a_thing_more_and_more_and_away_again()
    {
        var eyes = stage.Person.Add<K7IKCharacter>();
        stage.Wait(0.1f);
        _ = new K7NodeIKLookAtV2 { character = Stage.Person2, lookAt = Stage.Marker2(true) }.DoExecute();
        // The target is set at once, while the weight grows from 0 to 1 in about 0.2 seconds: 0.5
        // after 0.1 seconds and full after 0.25.
        Assert.Equal((stage.Place.Transform, 0f), (eyes.lookAt, eyes.weight));
        stage.Wait(0.1f);
        Assert.Equal(0.5f, eyes.weight, 0.1f);
        stage.Wait(0.15f);
        // The same thing again doesn't make him start anew.
        _ = new IKLookAtItem { m_Character = Stage.Person2, m_LookAt = Stage.Marker2(true) }.DoExecute();
        Assert.Equal(1, eyes.weight);
        _ = new StoryIKLookAtInner { role = Stage.Role, cancelLookAt = true }.DoExecute(new());
        stage.Wait(0.1f);
        Assert.Equal(0.5f, eyes.weight, 0.1f);
        stage.Wait(0.15f);
        // The target is let go only after the weight has faded back, so the gaze glides away
        // instead of jumping.
        Assert.Null(eyes.lookAt);
    }

    [Fact]
    public void The_player_looks_at_what_is_of_interest_while_he_is_near()
    {
        var eyes = stage.Person.Add<K7IKCharacter>();
        stage.Person.Tag = "Player";
        stage.Place.Add<SphereCollider>().IsTrigger = true;
        stage.Place.Add<K7InterestPoint>();
        stage.Wait(0.1f);
        Assert.Null(eyes.lookAt);
        // The person starts six units away, outside the trigger. Moving him onto the point starts
        // the gaze, and moving him back to the origin ends it.
        stage.Person.Transform.Position = stage.Place.Transform.Position;
        stage.Wait(0.1f);
        Assert.Equal(stage.Place.Transform, eyes.lookAt);
        stage.Person.Transform.Position = default;
        stage.Wait(0.1f);
        Assert.Null(eyes.lookAt);
    }

    [Fact]
    public void A_thing_plays_its_clips_both_ways_and_keeps_the_last_pose()
    {
        var gate = new SceneObject("gate").Add<K7SceneAnimator>();
        // The gate rises evenly from 0 to 4 within one second, so its height tells how far the
        // clip has come.
        gate.m_Clips = [new() { Name = "open", Length = 1, Curves = [new() { Member = "Transform.LocalPosition.y", Keys = [new(0, 0), new(1, 4, Ease.Linear)] }] }];
        var done = 0;
        // An empty name plays the clip too; here it is the only one there is.
        gate.PlayAnimation("", () => done++, reverse: false);
        stage.Wait(1.2f);
        Assert.Equal((1, 4f), (done, gate.Transform.Position.y));
        gate.PlayAnimation("open", () => done++, reverse: true);
        stage.Wait(0.5f);
        // Halfway back from 4 the height is about 2; the range allows for the size of the steps.
        Assert.InRange(gate.Transform.Position.y, 1.5f, 2.5f);
        stage.Wait(0.7f);
        Assert.Equal((2, 0f), (done, gate.Transform.Position.y));
        // The pose at 0.25 is a height of about 1, and it must still be there a second later
        // because nothing is playing.
        gate.SetAnimationPose("open", 0.25f);
        stage.Wait(1);
        Assert.InRange(gate.Transform.Position.y, 0.5f, 1.5f);
        gate.PlayAnimation("close", () => done++, reverse: false);
        Assert.StartsWith("找不到动作，object=gate, key=close", Assert.Single(stage.Errors), StringComparison.Ordinal);
        stage.Errors.Clear();
    }

    /// <summary>
    /// In the first case the object has no such clip; in the second the clip exists but the object
    /// is inactive. Neither motion could ever end, so the callback has to come at once or the
    /// script would hang.
    /// </summary>
    [Theory]
    [InlineData("close", true)]
    [InlineData("open", false)]
    public void A_script_never_waits_for_a_motion_that_cant_end(string clip, bool isSeen)
    {
        var gate = new SceneObject("gate") { Active = isSeen };
        gate.Add<K7SceneAnimator>().m_Clips = [new() { Name = "open", Length = 1 }];
        var goesOn = false;
        K7LuaBridge.PlayAnimationAwait(gate, clip, () => goesOn = true);
        Assert.True(goesOn);
        stage.Errors.Clear();
    }

    [Theory]
    [InlineData(true, 1.5f)]
    [InlineData(false, 0)]
    public void A_mood_pops_up_and_is_gone(bool waits, float seconds)
    {
        // A tuple is evaluated from left to right, so the act has begun before the time is taken.
        var (shown, begun) = (new EmotionItem { m_Parent = Stage.Person2, m_IsBlock = waits }.DoExecute(), stage.World.Time.Now);
        Assert.Equal(stage.Person.Transform, stage.World.Scenes.Find("temp EmotionTag")!.Transform.Parent);
        stage.Until(() => shown.IsCompleted);
        Assert.Equal(seconds, stage.World.Time.Now - begun, 0.1f);
        // Fills up to 1.6 seconds from the start in both cases, 0.1 after a blocking act and 1.6
        // after one that doesn't block. The tag must be gone by then either way.
        stage.Wait(1.6f - seconds);
        Assert.Null(stage.World.Scenes.Find("temp EmotionTag"));
    }

    [Fact]
    public void A_timeline_is_there_while_it_plays_between_a_light_and_a_dark_screen()
    {
        var screen = stage.World.Assets.Get<StoryScreen>("Assets/BuildSource/Prefabs/Map/StoryScreen.prefab")!.Instantiate();
        stage.Place.Active = false;
        stage.Place.Add<Director>().Timeline = new() { Tracks = [new SignalTrack { Clips = [new() { Duration = 2 }] }] };
        var (played, begun) = (new PlayTimelineItem { m_Timeline = Stage.Marker2(true), m_AutoLightScreen = true, m_AutoBlackScreen = true }.DoExecute(), stage.World.Time.Now);
        stage.Wait(1.5f);
        Assert.True(stage.Place.Active && !screen.m_Screen.Owner.Active);
        stage.Until(() => played.IsCompleted);
        // The timeline lasts 2 seconds, and the fades before and after it take the other 2. At 1.5
        // seconds the screen is already light and the timeline is playing.
        Assert.Equal(4, stage.World.Time.Now - begun, 0.2f);
        Assert.True(!stage.Place.Active && screen.m_Screen.Color.a == 1);
    }

    [Fact]
    public void A_fade_that_another_one_replaces_holds_nobody_up()
    {
        var screen = stage.World.Assets.Get<StoryScreen>("Assets/BuildSource/Prefabs/Map/StoryScreen.prefab")!.Instantiate();
        var black = new K7NodeScreenBlack().DoExecute();
        stage.Wait(0.5f);
        var light = new K7NodeScreenLight().DoExecute();
        stage.Wait(0.1f);
        // The fade to black was cut off halfway. Its task must complete all the same, or whoever
        // awaits it would wait forever, while the new fade is still on its way.
        Assert.Equal((true, false), (black.IsCompleted, light.IsCompleted));
        stage.Wait(1);
        Assert.True(light.IsCompleted && !screen.m_Screen.Owner.Active);
    }

    [Fact]
    public void What_somebody_carries_is_taken_away_by_its_kind()
    {
        var lamp = stage.World.Assets.Get<SceneObject>("Assets/BuildSource/Prefabs/Map/Lamp.prefab")!;
        var give = new K7NodeGenerateRoleWidgetV2 { m_BindBone = Stage.Person2, m_WidgetPrefab = lamp, m_Offset = new(0, 1, 0) };
        var parts = stage.Person.Transform.Children.Count;
        // The same node runs twice, which gives the person two lamps, each one unit above its
        // parent.
        _ = (give.DoExecute(), give.DoExecute());
        Assert.Equal((parts + 2, 1f), (stage.Person.Transform.Children.Count, stage.Person.Transform.Children[^1].LocalPosition.y));
        // The prefab says what to remove, so a single call takes away both copies made from it.
        _ = new K7NodeDestroyRoleWidgetV2 { m_BindBone = Stage.Person2, m_RoleWidgetObject = lamp }.DoExecute();
        stage.Wait(0.1f);
        Assert.Equal(parts, stage.Person.Transform.Children.Count);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_player_becomes_somebody_else(bool hidesCurrent)
    {
        new SceneObject("camera") { Tag = Camera.MainTag }.Add<Camera>();
        // Maps have the one of their loader only.
        ZiruZudiduManager.Instance.m_StudioSceneLoader!.DestroyNow();
        var before = new SceneObject("before").Add<K7ScenePlayer>();
        var map = new SceneObject("map").Add<K7GameSceneConfig>();
        var next = stage.Person.Add<K7ScenePlayer>();
        _ = new K7NodeSetPlayerV2 { m_Player = Stage.Person2, m_HideCurrentPlayer = hidesCurrent }.DoExecute();
        // Runs after the change of player, so the speed applies to the new one, as the distance at
        // the end shows.
        var speed = new K7NodeSetPlayerSpeed { m_Speed = 3 }.DoExecute();
        stage.Wait(0.1f);
        Assert.Equal((next, !hidesCurrent, true), (map.m_Player, before.Owner.Active, speed.IsCompletedSuccessfully));
        stage.World.Input.Post(new(InputKind.KeyDown) { Key = Key.W });
        stage.Wait(1);
        // The key is never released, so he walks for the whole second: 3 units at a speed of 3.
        // Height is left out so that only the way over the ground counts.
        Assert.Equal(3, (stage.Person.Transform.Position with { y = 0 }).Length, 0.2f);
    }
}
