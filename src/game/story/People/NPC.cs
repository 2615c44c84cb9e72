/*
 * Sends a character round his Waypoints with a NavigationAgent and tells his animator how fast he
 * goes. OnStart fetches both components and sets the first destination; OnUpdate sets the next one
 * when he is near. The pause method takes the path off the agent and resume puts it back, while
 * StopAndLookAtPlayer pauses him and turns him to the player. RoleAnimationTrigger works apart
 * from this and passes numbered triggers to a list of animators.
 */
namespace Scripts.GameMap;

/// <summary>Somebody who goes his rounds.</summary>
public sealed class NPC : Component
{
    private const string Speed = "Speed";
    private const float Near = 0.5f;

    /// <summary>
    /// Kept by pause for resume, so that he goes on along the same path.
    /// </summary>
    private IReadOnlyList<Vector3> lastAgentPath = [];

    /// <summary>What his animator hears at first.</summary>
    public string StartTrigger = "";
    public bool IsMove;
    public List<Transform> Waypoints = [];

    [NotAuthored] public Animator? animator;
    [NotAuthored] public NavigationAgent? agent;
    [NotAuthored] public int destPoint;

    protected override void OnStart()
    {
        (animator, agent) = (Get<Animator>(), Get<NavigationAgent>());
        if (StartTrigger.Length > 0)
            animator?.SetTrigger(StartTrigger);
        GotoNextPoint();
    }

    protected override void OnUpdate()
    {
        if (!IsMove || agent is not { Enabled: true })
            return;
        if (agent.RemainingDistance < Near)
            GotoNextPoint();
        animator?.SetFloat(Speed, agent.Velocity.Length);
    }

    public void GotoNextPoint()
    {
        // Without waypoints the index below would fail, and so would the remainder.
        if (Waypoints.Count == 0 || agent is null)
            return;
        agent.Destination = Waypoints[destPoint].Position;
        // Already names the point after the one just set: with three waypoints it runs 0, 1, 2, 0.
        destPoint = (destPoint + 1) % Waypoints.Count;
    }

    public void pause()
    {
        // Stops OnUpdate from choosing another point or sending a speed to the animator.
        IsMove = false;
        if (agent is null)
            return;
        lastAgentPath = agent.Path;
        agent.Path = [];
    }

    public void resume()
    {
        IsMove = true;
        agent?.Path = lastAgentPath;
    }

    public void GoOn() => resume();

    public void StopAndLookAtPlayer()
    {
        pause();
        // OnUpdate is silent once he is paused, so the last walking speed would otherwise remain.
        animator?.SetFloat(Speed, 0);
        // A direction of almost no length gives nothing to turn to, so he keeps his rotation.
        if (K7GameSceneConfig.Current?.m_Player is { } player && (player.Transform.Position - Transform.Position with { y = 0 }) is var way && !way.IsNear(default))
            Transform.Rotation = Quaternion.LookRotation(way);
    }
}

public sealed class RoleAnimationTrigger : Component
{
    public List<Animator> animators = [];

    /// <summary>Everybody hears the trigger that is called like the number.</summary>
    public void DisplayAnimation(int index)
    {
        // The invariant culture keeps the trigger's name the same on every machine: 3 is sent as
        // "3".
        foreach (var animator in animators)
            animator.SetTrigger(index.ToString(CultureInfo.InvariantCulture));
    }
}
