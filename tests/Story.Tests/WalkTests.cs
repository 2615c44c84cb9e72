/*
 * Checks that the five kinds of move acts behave alike: the person walks evenly, turns as the
 * marker does and gets his own control back, even when the act fails. The table of names makes
 * each act from a stage and a flag that says whether its marker exists, and the theories run once
 * for each entry. Stage.Begin starts the act, and Wait lets him walk.
 */
using ZiruZudidu;

namespace Story.Tests;

/// <summary>Walking has five names.</summary>
public sealed class WalkTests : IDisposable
{
    /// <summary>
    /// Each entry returns the act without starting it, so that Stage.Begin can start it and turn an
    /// exception thrown at the start into a failed task.
    /// </summary>
    private static readonly Dictionary<string, Func<Stage, bool, Func<Task>>> names = new()
    {
        [nameof(K7NodeMove)] = (stage, isThere) => new K7NodeMove { obj = stage.Person.Transform, moveTo = isThere ? stage.Place.Transform : null }.DoExecute,
        [nameof(K7NodeMoveV2)] = (_, isThere) => new K7NodeMoveV2 { obj = Stage.Person2, moveTo = Stage.Marker2(isThere) }.DoExecute,
        [nameof(MoveItem)] = (_, isThere) => new MoveItem { m_Obj = Stage.Person2, m_MoveTo = Stage.Marker2(isThere) }.DoExecute,
        ["K7NodeGeneralAct.MoveItem"] = (_, isThere) => new K7NodeGeneralAct.MoveItem { objKey = Stage.PersonKey, moveToStr = Stage.MarkerKey(isThere) }.DoExecute,
        [nameof(StoryNodeMoveInner)] = (_, isThere) => () => new StoryNodeMoveInner { roleKey = Stage.Role, moveTo = Stage.MarkerOnStage(isThere) }.DoExecute(new()),
    };

    private readonly Stage stage = new();

    public static TheoryData<string> Names => [.. names.Keys];

    public void Dispose() => stage.Dispose();

    [Theory]
    [MemberData(nameof(Names))]
    public void He_gets_there_at_one_pace_turns_and_can_walk_by_himself_again(string name)
    {
        var walk = stage.Begin(names[name](stage, true));
        stage.Wait(1.5f);
        // About 3 of the 6 units after 1.5 seconds means a pace of 2 units a second.
        Assert.InRange(stage.Person.Transform.Position.x, 2.8f, 3.2f);
        Assert.True(stage.Person.Transform.Forward.x > 0.99f && !stage.CanWalk);
        stage.Wait(1.6f);
        // At 3.1 seconds he has covered the way but still has to turn as the marker does, so the
        // act isn't over until that is done as well.
        Assert.False(walk.IsCompleted);
        stage.Wait(0.5f);
        Assert.True(walk.IsCompletedSuccessfully && stage.CanWalk);
        Assert.True(stage.Person.Transform.Position == stage.Place.Transform.Position && stage.Person.Transform.Forward.x < -0.99f);
        Assert.Equal("idle", stage.Motion);
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void Without_a_marker_he_stays_free(string name)
    {
        Assert.True(stage.Begin(names[name](stage, false)).IsFaulted);
        // A failed act must not keep hold of him, or he could never walk by himself again.
        Assert.True(stage.CanWalk);
    }

    [Fact]
    public void Sent_elsewhere_on_his_way_he_is_held_until_he_arrives()
    {
        _ = stage.Begin(new MoveItem { m_Obj = Stage.Person2, m_MoveTo = Stage.Marker2(true), waitUntilFinished = false }.DoExecute);
        stage.Wait(1);
        // The second walk begins while the first is under way. The end of the first must not set
        // him free, because the second still needs him.
        var second = stage.Begin(names[nameof(StoryNodeMoveInner)](stage, true));
        stage.Wait(0.5f);
        Assert.False(stage.CanWalk);
        Assert.Equal("walk", stage.Motion);
        stage.Wait(2.5f);
        Assert.True(second.IsCompletedSuccessfully && stage.CanWalk);
    }

    [Fact]
    public void Feet_keep_pace_with_the_ground()
    {
        _ = stage.Begin(() => new StoryNodeMoveInner { roleKey = Stage.Role, moveTo = Stage.MarkerOnStage(true), speed = 2.4f }.DoExecute(new()));
        // At 2.4 units a second the clip runs at double speed, so its normal speed fits 1.2 units
        // a second.
        Assert.Equal(2, stage.Mixer.Playing!.Speed, 3);
    }
}
