/*
 * Moves, turns, places, shows and hides objects of the scene. Walking nodes only name the walker
 * and the marker and leave the rest to WalkStep; rotating and placing go through Staging.
 * K7NodeMoveTo does its own arithmetic on an object that a function argument names. Several nodes
 * come in pairs: one reads ports through GetInputValue, its V2 counterpart resolves
 * SceneBindingOption fields by TheFinalObj.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
public sealed class K7NodeMove : WalkStep
{
    [InPort] public Transform? obj;
    [InPort] public Transform? moveTo;

    private protected override SceneObject? Who => GetInputValue(nameof(obj), obj)?.Owner;
    private protected override SceneObject? Marker => GetInputValue(nameof(moveTo), moveTo)?.Owner;
}

/// <summary>Turns and moves something that the function got as an argument.</summary>
public sealed class K7NodeMoveTo : K7SimpleNode
{
    /// <summary>
    /// The same for every distance, so a longer way means a faster move.
    /// </summary>
    private const float Seconds = 1;

    /// <summary>Whoever moves. The binding's key is the name of the argument.</summary>
    public BindingOption m_Target = new();

    // Only what is connected counts.

    /// <summary>Degrees to the right.</summary>
    [InPort] public int m_Rotation;

    /// <summary>How far ahead, as it looked before.</summary>
    [InPort] public int m_Distance;

    public override object? GetValue(Port output)
    {
        EngineConsole.Info(nameof(Node));
        return null;
    }

    public override bool ContainsKey(string key) => m_Target.m_BindingKey.Contains(key, StringComparison.Ordinal);

    protected internal override async Task DoExecute()
    {
        // Needs the scope that K7NodeFuncGraph pushes while its graph runs; without one the step
        // throws.
        var scope = GameChapterConfig.Instance.GetCurrentScopeValues() ?? throw new InvalidOperationException("No function runs");
        // Two lookups: m_Target's key names an argument, and the BindingOption passed under that
        // name holds the group and key of the object. An argument of another type ends the step
        // with nothing moved.
        if (scope[m_Target.m_BindingKey] is not BindingOption option)
            return;
        var thing = (SceneObjectBindingV2.Current?.GetObj(option.m_Group, option.m_BindingKey)).OrThrow($"{option.m_Group}/{option.m_BindingKey}").Transform;
        // Has to come before the rotation, which changes Forward. From (0, 0, 0) looking along (0,
        // 0, 1), a distance of 3 gives (0, 0, 3), even when the object then turns by 90 degrees.
        var place = thing.Position + thing.Forward * GetInputValue<int>(nameof(m_Distance));
        // Only the heading is carried over: Euler.y 30 with a rotation of 90 gives (0, 120, 0),
        // and any tilt around x or z is dropped. The task isn't awaited; the step ends with the
        // move below.
        _ = thing.RotateTo(new Vector3(0, thing.Euler.y + GetInputValue<int>(nameof(m_Rotation)), 0), 0);
        await thing.LocalMoveTo(place, Seconds);
    }
}

/// <inheritdoc/>
public sealed class K7NodeMoveV2 : WalkStep
{
    public SceneBindingOption obj = new();
    public SceneBindingOption moveTo = new();

    private protected override SceneObject? Who => obj.TheFinalObj();
    private protected override SceneObject? Marker => moveTo.TheFinalObj();
}

/// <summary>Somebody turns the way that something else looks.</summary>
public sealed class K7NodeRotate : K7SimpleNode
{
    [InPort] public Transform? obj;
    [InPort] public Transform? dir;
    public bool m_IsWaiting = true;
    public float m_Duration = 0.5f;

    /// <summary>
    /// Returns the task of Staging.Rotate itself, so how long the graph waits is settled there from
    /// m_IsWaiting.
    /// </summary>
    protected internal override Task DoExecute() =>
        Staging.Rotate(GetInputValue(nameof(obj), obj)?.Owner, GetInputValue(nameof(dir), dir)?.Owner, m_Duration, m_IsWaiting);
}

/// <inheritdoc cref="K7NodeRotate"/>
public sealed class K7NodeRotateV2 : K7SimpleNode
{
    public SceneBindingOption obj = new();
    public SceneBindingOption dir = new();
    public bool m_IsWaiting = true;
    public float m_Duration = 0.5f;

    protected internal override Task DoExecute() => Staging.Rotate(obj.TheFinalObj(), dir.TheFinalObj(), m_Duration, m_IsWaiting);
}

/// <summary>Shows or hides something that another node gives; what is stored here doesn't count.</summary>
public sealed class K7NodeSetActive : K7SimpleNode
{
    [InPort] public SceneObject? m_TargetObject;
    public bool m_IsActive;

    protected internal override Task DoExecute()
    {
        // No stored value is passed to GetInputValue, so the field can't stand in for a
        // connection; with nothing to act on, OrThrow ends the step.
        GetInputValue<SceneObject>(nameof(m_TargetObject)).OrThrow("what to show or hide").Active = m_IsActive;
        return Task.CompletedTask;
    }
}

/// <summary>Shows or hides something.</summary>
public class K7NodeSetActiveV2 : BaseItem
{
    public SceneBindingOption m_TargetObject = new();
    public bool m_IsActive;

    public override bool ContainsKey(string key) => m_TargetObject.ContainsKey(key);
    public override bool NullCheck() => m_TargetObject.NullCheck();

    protected internal override Task DoExecute()
    {
        // The binding is put into the message so that authors can see which one found nothing.
        m_TargetObject.TheFinalObj().OrThrow($"{m_TargetObject} to show or hide").Active = m_IsActive;
        return Task.CompletedTask;
    }
}

/// <summary>Puts something on a marker, looking the way it looks.</summary>
public sealed class K7NodeSetPos : K7SimpleNode
{
    [InPort] public SceneObject? obj;
    [InPort] public Transform? pos;

    protected internal override Task DoExecute()
    {
        Staging.Place(GetInputValue(nameof(obj), obj), GetInputValue(nameof(pos), pos)?.Owner);
        return Task.CompletedTask;
    }
}

/// <inheritdoc cref="K7NodeSetPos"/>
public sealed class K7NodeSetPosV2 : K7SimpleNode
{
    public SceneBindingOption obj = new();
    public SceneBindingOption pos = new();

    /// <summary>
    /// Either binding counts, so a search for a key finds this node by the object as well as by the
    /// marker.
    /// </summary>
    public override bool ContainsKey(string key) => obj.ContainsKey(key) || pos.ContainsKey(key);

    protected internal override Task DoExecute()
    {
        // Without a current SceneObjectBindingV2 the step completes and moves nothing; the
        // bindings aren't even resolved.
        if (SceneObjectBindingV2.Current is not null)
            Staging.Place(obj.TheFinalObj(), pos.TheFinalObj());
        return Task.CompletedTask;
    }
}
