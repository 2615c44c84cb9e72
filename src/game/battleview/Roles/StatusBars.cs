namespace K7.BattleGUI.BattleGrid;

/// <summary>Keeps the status bars of a crowd apart and off the faces: they float higher, or a bit aside.</summary>
public sealed class StatusBars : Component
{
    /// <summary>Higher, nobody would know whose it is.</summary>
    private const float MostLift = 112, LiftStep = 14;

    /// <summary>What it costs to lie on somebody's face or on another bar, and to move aside instead of up, in units of the canvas.</summary>
    private const float FaceCost = 400, BarCost = 300, Sideways = 0.8f;

    /// <summary>A bar stays where it is unless another place is that much better.</summary>
    private const float Habit = 12;

    private static readonly float[] sides = [0, -30, 30, -60, 60];

    /// <summary>The lowest first.</summary>
    private readonly List<BattleRoleStatBar> bars = [];

    public void Add(BattleRoleStatBar bar) => bars.Add(bar);
    public void Remove(BattleRoleStatBar bar) => bars.Remove(bar);

    /// <summary>The upper edge of a bar that lies there.</summary>
    public float? TopOfBarAt(Rect area)
    {
        foreach (var bar in bars)
            if (bar.Seen.Touches(area))
                return bar.Seen.Top;
        return null;
    }

    protected override void OnUpdate()
    {
        Sort();
        // Those below have their places already, from the lowest up.
        for (var i = 0; i < bars.Count; i++)
            bars[i].Shift = Best(i);
    }

    /// <summary>The nearest place where a bar lies on no face and on no other bar, or on as little of them as possible.</summary>
    private Vector2 Best(int index)
    {
        var bar = bars[index];
        var (best, least) = (Vector2.Zero, float.MaxValue);
        for (var lift = 0f; lift <= MostLift; lift += LiftStep)
            foreach (var side in sides)
            {
                var shift = new Vector2(side, lift);
                var cost = lift + MathF.Abs(side) * Sideways - (shift == bar.Shift ? Habit : 0);
                if (cost < least && (cost += Covered(index, bar.RoomAt(shift), least - cost)) < least)
                    (best, least) = (shift, cost);
            }
        return best;
    }

    /// <summary>How bad it is to cover what lies there. Whoever asks wants to know no more than the most.</summary>
    private float Covered(int index, Rect room, float most)
    {
        var cost = 0f;
        for (var other = 0; other < bars.Count && cost < most; other++)
        {
            if (other < index)
                cost += Share(room, bars[other].RoomAt(bars[other].Shift)) * BarCost;
            if (other != index)
                cost += Share(room, bars[other].Face) * FaceCost;
        }
        return cost;
    }

    private static float Share(Rect cover, Rect of)
    {
        var both = cover.Intersect(of);
        return both.width > 0 && both.height > 0 ? both.width * both.height / (of.width * of.height) : 0;
    }

    // Nearly in order since the last frame.
    private void Sort()
    {
        for (var i = 1; i < bars.Count; i++)
            for (var at = i; at > 0 && bars[at].Home < bars[at - 1].Home; at--)
                (bars[at], bars[at - 1]) = (bars[at - 1], bars[at]);
    }
}
