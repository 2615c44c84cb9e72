using K7.BattleGUI.BattleGrid;

namespace K7.BattleGUI;

/// <summary>Lets damage, healing and states fly up over the field, past each other and past names and life bars.</summary>
public sealed class FloatingTexts : Component
{
    private const int Most = 40, MostSteps = 12;
    private const float Gap = 3;

    /// <summary>At the upper edge, clock and souls have their place; none begins below them that would rise into it.</summary>
    private const float Head = 90 + FloatingText.Rise;

    /// <summary>Half of the clock's width.</summary>
    private const float Clock = 90;

    /// <summary>How far names and souls reach from the sides of the window.</summary>
    private const float Souls = 570;

    /// <summary>Where a text may go when others are in its way, in its own widths.</summary>
    private static readonly float[] columns = [0, 0.55f, -0.55f, 1.1f, -1.1f, 1.65f, -1.65f, 2.2f, -2.2f, 2.75f, -2.75f];

    private readonly List<FloatingText> texts = [];
    private int next;

    public FloatingText m_FloatingText = null!;

    /// <param name="style">"critical" is larger than "text" and "state_text".</param>
    /// <param name="side">-1 or 1 where it is about somebody of the left or the right side: in a crowd his texts keep to it.</param>
    public void Add(string text, Vector3 place, string style, int side = 0)
    {
        if (text.Length == 0)
            return;
        var it = Free();
        it.Show(text, place, style == "critical" ? 1.5f : 1);
        var (nearest, way) = (it.Room, float.MaxValue);
        var corner = Owner.GetAbove<Canvas>()!.FromPixels(new(World.Screen.Width, World.Screen.Height));
        var highest = corner.y - Head;
        foreach (var column in columns)
        {
            var aside = column * it.Room.width;
            var room = RaiseFree(it.Room with { x = it.Room.x + aside }, it);
            var distance = MathF.Abs(aside) * (aside * side < 0 ? 2 : 1) + room.y - it.Room.y + (room.Top > highest ? highest : 0);
            if (distance < way)
                (nearest, way) = (room, distance);
        }
        // In the thickest crowd it rather lies on others than behind what is up there or outside of the window.
        var middle = corner.x / 2;
        if (nearest.Top > highest)
            nearest.x = nearest.Center.x < middle ? MathF.Min(nearest.x, middle - Clock - nearest.width) : MathF.Max(nearest.x, middle + Clock);
        var isBelowSouls = MathF.Min(nearest.x, corner.x - nearest.Right) < Souls;
        it.MoveTo(nearest with
        {
            x = Math.Clamp(nearest.x, 0, MathF.Max(0, corner.x - nearest.width)),
            y = MathF.Min(nearest.y, (isBelowSouls ? highest : corner.y - FloatingText.Rise) - nearest.height),
        });
    }

    /// <summary>A room as large, so much higher that nothing is in the way.</summary>
    private Rect RaiseFree(Rect room, FloatingText by)
    {
        for (var step = 0; step < MostSteps && TopOfWhatIsAt(room, by) is { } top; step++)
            room.y = top + Gap;
        return room;
    }

    private float? TopOfWhatIsAt(Rect room, FloatingText by)
    {
        foreach (var text in texts)
            if (text != by && text.Owner.Active && text.Way.Touches(room))
                return text.Way.Top;
        return Owner.GetAbove<StatusBars>()?.TopOfBarAt(room with { height = room.height + FloatingText.Rise });
    }

    /// <summary>One that has flown; when all are under way, the oldest.</summary>
    private FloatingText Free()
    {
        foreach (var text in texts)
        {
            if (!text.Owner.Active)
                return text;
        }
        if (texts.Count == Most)
            return texts[next++ % Most];
        texts.Add(m_FloatingText.Instantiate(Transform));
        return texts[^1];
    }
}
