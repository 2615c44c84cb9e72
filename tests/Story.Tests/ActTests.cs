/*
 * Runs the same checks on the different nodes and items that turn, place or animate a person, so
 * that all names of one act behave alike. Four dictionaries map a name to a function that builds
 * the act on the stage of the running test, and the theories receive only the names. Act reduces
 * nodes and story works to two steps: Do performs the act, and End is what happens when the story
 * is over. Tests start Do through the stage, let time pass and then look at the person's rotation,
 * motion and freedom to walk.
 */
using ZiruZudidu;

namespace Story.Tests;

/// <summary>Each act of the staging has several names: in older and newer nodes, as an item of a whole scene, and in films.</summary>
public sealed class ActTests : IDisposable
{
    /// <summary>
    /// The dictionary is static while each test has its own stage, so it holds functions and not
    /// finished nodes. The bool says whether the marker exists; with false the node gets an empty
    /// target.
    /// </summary>
    private static readonly Dictionary<string, Func<Stage, bool, Act>> turns = new()
    {
        [nameof(K7NodeTurnTo)] = (_, isThere) => new(new K7NodeTurnTo { character = Stage.Person2, lookAt = Stage.Marker2(isThere) }),
        [nameof(K7NodeTurnToV3)] = (_, isThere) => new(new K7NodeTurnToV3 { character = Stage.Person2, lookAt = Stage.Marker2(isThere) }),
        [nameof(K7NodeCharacterLookAt)] = (stage, isThere) => new(new K7NodeCharacterLookAt { character = stage.Person.Transform, lookAt = isThere ? stage.Place.Transform : null }),
        [nameof(TurnToItem)] = (_, isThere) => new(new TurnToItem { m_Character = Stage.Person2, m_TurnTo = Stage.Marker2(isThere) }),
    };

    /// <summary>
    /// These have no duration: the task of Do is complete as soon as it has begun.
    /// </summary>
    private static readonly Dictionary<string, Func<Stage, bool, Act>> places = new()
    {
        [nameof(K7NodeSetPos)] = (stage, isThere) => new(new K7NodeSetPos { obj = stage.Person, pos = isThere ? stage.Place.Transform : null }),
        [nameof(K7NodeSetPosV2)] = (_, isThere) => new(new K7NodeSetPosV2 { obj = Stage.Person2, pos = Stage.Marker2(isThere) }),
        [nameof(SetPosItem)] = (_, isThere) => new(new SetPosItem { m_Obj = Stage.Person2, m_Pos = Stage.Marker2(isThere) }),
        [nameof(StoryNodeSetRolePositionInner)] = (_, isThere) => new(new StoryNodeSetRolePositionInner { roleKey = Stage.Role, moveTo = Stage.MarkerOnStage(isThere) }),
    };

    /// <summary>
    /// With m_WaitUntilFinished the task of Do lasts as long as the clip, which is what the tests
    /// of these acts measure.
    /// </summary>
    private static readonly Dictionary<string, Func<Stage, AnimationClip, Act>> once = new()
    {
        [nameof(K7NodeAnimationSingle)] = (stage, clip) => new(new K7NodeAnimationSingle { m_HybridMixer = stage.Mixer, m_Clip = clip, m_WaitUntilFinished = true }),
        [nameof(K7NodeAnimationSingleV2)] = (_, clip) => new(new K7NodeAnimationSingleV2 { m_HybridMixer = Stage.Person2, m_Clip = clip, m_WaitUntilFinished = true }),
        [nameof(SingleAnimItem)] = (_, clip) => new(new SingleAnimItem { m_HybridMixer = Stage.Person2, m_Clip = clip, m_WaitUntilFinished = true }),
        ["K7NodeGeneralAct.SingleAnimItem"] = (_, clip) => new(new K7NodeGeneralAct.SingleAnimItem { m_HybridMixerKey = Stage.PersonKey, m_Clip = clip, m_WaitUntilFinished = true }),
        [nameof(StoryPlayAnimationInner)] = (_, clip) => new(new StoryPlayAnimationInner { m_HybridMixer = Stage.Role, m_Clip = clip, m_WaitUntilFinished = true }),
    };

    /// <summary>
    /// Here the task of Do ends at once while the clip goes on, so it is End that has to stop it.
    /// </summary>
    private static readonly Dictionary<string, Func<Stage, AnimationClip, Act>> loops = new()
    {
        [nameof(K7NodeAnimationDefault)] = (stage, clip) => new(new K7NodeAnimationDefault { m_HybridMixer = stage.Mixer, m_Clip = clip }),
        [nameof(K7NodeAnimationLoop)] = (_, clip) => new(new K7NodeAnimationLoop { m_HybridMixer = Stage.Person2, m_Clip = clip }),
        [nameof(LoopAnimItem)] = (_, clip) => new(new LoopAnimItem { m_Mixer = Stage.Person2, m_Clip = clip }),
        ["K7NodeGeneralAct.DurateAnimItem"] = (_, clip) => new(new K7NodeGeneralAct.DurateAnimItem { m_HybridMixerKey = Stage.PersonKey, m_Clip = clip }),
        [nameof(StoryPlayAnimationLoopInner)] = (_, clip) => new(new StoryPlayAnimationLoopInner { m_HybridMixer = Stage.Role, m_Clip = clip }),
    };

    private readonly Stage stage = new();

    public static TheoryData<string> Turns => [.. turns.Keys];
    public static TheoryData<string> Places => [.. places.Keys];
    public static TheoryData<string> Once => [.. once.Keys];
    public static TheoryData<string> Loops => [.. loops.Keys];

    public void Dispose() => stage.Dispose();

    [Theory]
    [MemberData(nameof(Turns))]
    public void Somebody_turns_to_something_and_back_once_when_the_story_is_over(string name)
    {
        // The marker is 6 to the side and 9 up. He must still end up facing Vector3.Right, so the
        // height has to be left out of the turn.
        stage.Place.Transform.Position = new(6, 9, 0);
        var before = stage.Person.Transform.Rotation;
        var act = turns[name](stage, true);
        var turning = stage.Begin(act.Do);
        // A turn takes more than 0.3 and at most 0.6 seconds, so it is looked at once in the
        // middle and once after its end.
        stage.Wait(0.3f);
        Assert.False(turning.IsCompleted);
        stage.Wait(0.3f);
        Assert.True(turning.IsCompletedSuccessfully && stage.Person.Transform.Forward.IsNear(Vector3.Right));
        // End turns him back over time as well, hence the wait before the rotation is compared
        // with the one from before.
        _ = act.End();
        stage.Wait(0.6f);
        Assert.True(stage.Person.Transform.Rotation == before && stage.Motion == "idle" && stage.CanWalk);
        // A later story in which he wasn't turned leaves him alone.
        stage.Person.Transform.Euler = new(0, 45, 0);
        // The first End has used up the remembered rotation. If it were kept, this second one
        // would turn him away from 45 degrees.
        _ = act.End();
        stage.Wait(0.6f);
        Assert.Equal(45, stage.Person.Transform.Euler.y, 1);
    }

    [Theory]
    [MemberData(nameof(Places))]
    public void Somebody_is_put_where_the_marker_is(string name)
    {
        Assert.True(stage.Begin(places[name](stage, true).Do).IsCompletedSuccessfully);
        Assert.True(stage.Person.Transform.Position == stage.Place.Transform.Position && stage.Person.Transform.Rotation == stage.Place.Transform.Rotation);
        Assert.True(stage.CanWalk);
    }

    [Theory]
    [MemberData(nameof(Turns))]
    [MemberData(nameof(Places))]
    public void Without_a_marker_nothing_holds_him(string name)
    {
        // The names come from both dictionaries, so one that isn't among the turns is looked up
        // among the places.
        var act = (turns.GetValueOrDefault(name) ?? places[name])(stage, false);
        // The missing marker makes Do fail. The checks after it make sure that the failure leaves
        // him neither locked nor in a turning motion, and that End still succeeds.
        Assert.True(stage.Begin(act.Do).IsFaulted);
        stage.Wait(1);
        Assert.True(act.End().IsCompletedSuccessfully && stage.CanWalk && stage.Motion == "idle");
    }

    [Theory]
    [MemberData(nameof(Once))]
    public void After_a_clip_he_does_what_he_did_before(string name)
    {
        var playing = stage.Begin(once[name](stage, stage.Clip("talk")).Do);
        stage.Wait(0.3f);
        // After 0.3 seconds the clip is still running and so is the wait for it; both have to end
        // together, with "idle" following.
        Assert.Equal(("talk", false), (stage.Motion, playing.IsCompleted));
        stage.Until(() => playing.IsCompleted, 10);
        Assert.Equal("idle", stage.Motion);
    }

    [Theory]
    [MemberData(nameof(Once))]
    public void Something_else_that_he_does_ends_the_wait_and_goes_on(string name)
    {
        var playing = stage.Begin(once[name](stage, stage.Clip("talk")).Do);
        stage.Wait(0.2f);
        // The new clip goes straight to the mixer, past the act. The act has to give up its wait
        // without an error and must not put "idle" over "run".
        stage.Mixer.Play(stage.Clip("run"), 0.1f);
        stage.Wait(0.2f);
        Assert.Equal(("run", true), (stage.Motion, playing.IsCompletedSuccessfully));
    }

    [Theory]
    [MemberData(nameof(Once))]
    public void Nobody_waits_for_somebody_who_isnt_there(string name)
    {
        // He is switched off before the act begins, so his clip can't be relied on to reach its
        // end, and the wait has to finish in another way.
        stage.Person.Active = false;
        var playing = stage.Begin(once[name](stage, stage.Clip("talk")).Do);
        stage.Until(() => playing.IsCompleted, 10);
    }

    [Theory]
    [MemberData(nameof(Loops))]
    public void A_lasting_clip_ends_with_the_story(string name)
    {
        var act = loops[name](stage, stage.Clip("hold"));
        Assert.True(stage.Begin(act.Do).IsCompletedSuccessfully);
        stage.Wait(5);
        Assert.Equal("hold", stage.Motion);
        // No time passes between End and the check: the change back to "idle" happens within the
        // call.
        _ = act.End();
        Assert.Equal("idle", stage.Motion);
    }

    [Fact]
    public void A_whole_scene_takes_its_items_one_after_the_other_and_stops_where_one_fails()
    {
        // M_Type chooses which part of an item is used. The braces without new fill parts that the
        // item has made itself. The fourth item has no position and fails, so the fifth, which
        // would hide the person, must not run.
        var scene = new K7NodeGeneralActV2
        {
            m_Items =
            [
                new() { m_Type = "转向", m_TurnTo = { m_Character = Stage.Person2, m_TurnTo = Stage.Marker2(true) } },
                new() { m_Type = "移动", m_Move = { m_Obj = Stage.Person2, m_MoveTo = Stage.Marker2(true), speed = 6 } },
                new() { m_Type = "显示隐藏", m_SetActive = { m_TargetObject = Stage.Marker2(true) } },
                new() { m_Type = "瞬移", m_SetPos = { m_Obj = Stage.Person2 } },
                new() { m_Type = "显示隐藏", m_SetActive = { m_TargetObject = Stage.Person2 } },
            ],
        };
        var playing = stage.Begin(scene.DoExecute);
        // Turning and walking take a little more than 1.9 seconds together. Until then the third
        // item hasn't hidden the marker, and 0.2 seconds later the scene has already failed at the
        // fourth.
        stage.Wait(1.9f);
        Assert.True(!playing.IsCompleted && stage.Place.Active);
        stage.Wait(0.2f);
        Assert.True(playing.IsFaulted && !stage.Place.Active && stage.Person.Active && stage.CanWalk);
        Assert.False(scene.NullCheck());
        // The message counts items from 0, so the fourth one is called 3.
        Assert.StartsWith("第3个项：瞬移有空key", Assert.Single(stage.Errors), StringComparison.Ordinal);
        stage.Errors.Clear();
        Assert.Equal((true, false), (scene.ContainsKey("莫折"), scene.ContainsKey("石磐")));
    }

    /// <summary>
    /// Both steps are functions, so that making an act doesn't start anything yet.
    /// </summary>
    private sealed record Act(Func<Task> Do, Func<Task> End)
    {
        public Act(K7SimpleNode node) : this(node.DoExecute, node.OnGraphTriggerFinished) { }
        /// <summary>
        /// Only a RoleClipWork has something to do when the story is over; for other works End is a
        /// finished task.
        /// </summary>
        public Act(IStoryNodeInner work) : this(() => work.DoExecute(new()), () => (work as RoleClipWork)?.OnGraphTriggerFinished() ?? Task.CompletedTask) { }
    }
}
