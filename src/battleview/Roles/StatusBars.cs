namespace K7.BattleGUI.BattleGrid;

/// <summary>Keeps the status bars of a crowd apart: those at the back float higher.</summary>
public sealed class StatusBars : Component
{
    /// <summary>Higher, nobody would know whose it is.</summary>
    private const float MostLift = 110;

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
        for (var i = 0; i < bars.Count; i++)
        {
            var own = bars[i].Room;
            var lift = 0f;
            // Those below have their places already, from the lowest up.
            for (var other = 0; other < i; other++)
            {
                var room = bars[other].Room;
                room.y += bars[other].Lift;
                if (room.Touches(own with { y = own.y + lift }))
                    lift = room.Top - own.y;
            }
            bars[i].Lift = MathF.Min(lift, MostLift);
        }
    }

    // Nearly in order since the last frame.
    private void Sort()
    {
        for (var i = 1; i < bars.Count; i++)
            for (var at = i; at > 0 && bars[at].Room.y < bars[at - 1].Room.y; at--)
                (bars[at], bars[at - 1]) = (bars[at - 1], bars[at]);
    }
}
