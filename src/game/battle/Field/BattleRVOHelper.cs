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
