namespace K7.BattleSystem;

/// <summary>
/// A crowd in which everybody heads somewhere and gives way to the others. The roles of a battle have their places in it;
/// their own movement pushes them apart by itself and doesn't ask it.
/// </summary>
public sealed class BattleRVOHelper(BattleInstance battle) : BattleSystemBase(battle)
{
    private readonly CrowdSimulator simulator = new();
    private readonly Dictionary<int, int> agents = [];

    public void AddAgent(int roleId, Vector2 initPosition)
    {
        DeleteAgent(roleId);
        agents[roleId] = simulator.Add(initPosition);
    }

    public void DeleteAgent(int roleId)
    {
        if (agents.Remove(roleId, out var agent))
            simulator.Remove(agent);
    }

    /// <summary>The role stands there now, and heads nowhere.</summary>
    public void SyncPositionToRVO(int roleId, Vector2 position)
    {
        if (agents.TryGetValue(roleId, out var agent))
            simulator.Place(agent, position);
    }

    /// <summary>Lets a role head for a point; where it is after the next <see cref="DoStep"/> is known then.</summary>
    public Vector2 CalculateRVOPos(int roleId, Vector2 desPos)
    {
        if (!agents.TryGetValue(roleId, out var agent) || _battle.RoleHelper.Find(roleId) is not { } role)
            return default;
        var way = desPos - role.Transform.Position;
        // Two who head straight for each other would never decide on a side.
        var (sin, cos) = MathF.SinCos(_battle.Random.NextSingle() * 2 * MathF.PI);
        var aside = 0.00001f * _battle.Random.NextSingle() * new Vector2(cos, sin);
        simulator.Head(agent, (way.LengthSquared > 1 ? way.Normalized : way) + aside);
        return simulator.PositionOf(agent);
    }

    public void DoStep() => simulator.Step(1);
}

/// <summary>
/// Each agent takes, of a few velocities, the one that is nearest to what it wants and doesn't run into anybody too soon. As
/// the others do the same, it has to give way by half only.
/// </summary>
internal sealed class CrowdSimulator
{
    private const float Radius = 0.6f;
    private const float NeighbourDistance = 10;

    /// <summary>Who would collide later than that doesn't matter, in seconds.</summary>
    private const float Horizon = 5;

    private const int Directions = 16;

    private readonly Dictionary<int, Agent> agents = [];
    private int last;

    public int Add(Vector2 position)
    {
        agents.Add(++last, new() { Position = position });
        return last;
    }

    public void Remove(int agent) => agents.Remove(agent);

    public void Place(int agent, Vector2 position) => (agents[agent].Position, agents[agent].Wanted) = (position, default);

    public void Head(int agent, Vector2 velocity) => agents[agent].Wanted = velocity;

    public Vector2 PositionOf(int agent) => agents[agent].Position;

    public void Step(float seconds)
    {
        foreach (var agent in agents.Values)
            agent.Next = Choose(agent);
        foreach (var agent in agents.Values)
        {
            agent.Velocity = agent.Next;
            agent.Position += agent.Velocity * seconds;
        }
    }

    private Vector2 Choose(Agent agent)
    {
        var (best, least) = (agent.Wanted, Cost(agent, agent.Wanted));
        var speed = agent.Wanted.Length;
        for (var i = 0; i < Directions * 2 && least > 0; i++)
        {
            var (sin, cos) = MathF.SinCos(2 * MathF.PI * i / Directions);
            var candidate = (i < Directions ? speed : speed / 2) * new Vector2(cos, sin);
            var cost = Cost(agent, candidate);
            if (cost < least)
                (best, least) = (candidate, cost);
        }
        return best;
    }

    private float Cost(Agent agent, Vector2 velocity)
    {
        var soonest = Horizon;
        foreach (var other in agents.Values)
        {
            if (other != agent && Vector2.Distance(other.Position, agent.Position) < NeighbourDistance)
                soonest = MathF.Min(soonest, TimeToCollision(other.Position - agent.Position, 2 * velocity - agent.Velocity - other.Velocity));
        }
        return (velocity - agent.Wanted).Length + (soonest < Horizon ? 1 / MathF.Max(soonest, 0.01f) : 0);
    }

    /// <summary>Until a point that moves relative to another comes within two radii of it.</summary>
    private static float TimeToCollision(Vector2 way, Vector2 velocity)
    {
        var apart = way.LengthSquared - 4 * Radius * Radius;
        var approach = Vector2.Dot(way, velocity);
        if (apart < 0)
            return approach > 0 ? 0 : float.MaxValue;
        var root = approach * approach - velocity.LengthSquared * apart;
        return approach <= 0 || root < 0 ? float.MaxValue : (approach - MathF.Sqrt(root)) / velocity.LengthSquared;
    }

    private sealed class Agent
    {
        public Vector2 Position, Velocity, Wanted, Next;
    }
}
