namespace Tools.UI.Card;

/// <summary>Lays the cards of its hand out like a fan.</summary>
public class FanletBender : Component
{
    public FanletParameters parameters = null!;
    public FanletHandComponent CardTemplate = null!;

    /// <summary>The middle of the fan.</summary>
    public Transform pivot = null!;

    public float CardWidth => CardTemplate.MyRenderer.Bounds.Size.x;

    /// <summary>From the left edge of the first card to the right edge of the last.</summary>
    public float CalcHandWidth(int quantityOfCards)
    {
        var width = CardWidth * quantityOfCards + parameters.Spacing * (quantityOfCards - 1);
        return parameters.MostRoom > 0 ? MathF.Min(width, CardWidth + parameters.MostRoom) : width;
    }

    /// <summary>The fan leans a little, since its first card lies further out than its last.</summary>
    public static float CalcFirstAngle(float fullAngle) => fullAngle * -0.4f;

    public void Bend(IFanlet[] cards)
    {
        if (cards is null)
            throw new ArgumentNullException(nameof(cards), "Can't bend a card list null");
        var (count, place) = (cards.Length, pivot.Position);
        var width = CalcHandWidth(count);
        var (left, step) = (place.x - (width - CardWidth) / 2, (width - CardWidth) / Math.Max(1, count - 1));
        var edge = Scenes.First<FanletCamera>() is { } lens ? pivot.CloserEdge(lens.uiCamera, World.Screen.Width, World.Screen.Height) : 1;
        for (var i = 0; i < count; i++)
        {
            // A chosen one keeps its place free.
            if (cards[i].IsSelecting || cards[i].IsDragSelecting || cards[i].IsHovering)
                continue;
            var angle = (CalcFirstAngle(-parameters.BentAngle) - parameters.BentAngle * i / count) * edge;
            // At the upper edge they hang upside down.
            cards[i].RotateTo(new(0, 0, edge > 0 ? angle : angle - 180), parameters.RotationSpeed);
            cards[i].MoveTo(new(left + step * i, place.y - MathF.Abs(angle) * parameters.Height * edge, 0), parameters.MovementSpeed);
        }
    }

    protected override void OnWake() => Get<FanletHand>()?.OnPileChanged += Bend;
}

/// <summary>Lays out the cards that bring heroes onto the field or move them.</summary>
public sealed class FanletBender_Move : FanletBender;

/// <summary>Brings each card of its hand nearer to the viewer than the one before it, at once; motions take over from there.</summary>
public class FanletHandSorter : Component
{
    private const int OffsetZ = -1;

    public void Sort(IFanlet[] cards)
    {
        if (cards is null)
            throw new ArgumentNullException(nameof(cards), "Can't sort a card list null");
        for (var i = 0; i < cards.Length; i++)
            cards[i].Transform.LocalPosition = cards[i].Transform.LocalPosition with { z = i * OffsetZ };
    }

    protected override void OnWake() => Get<FanletHand>()?.OnPileChanged += Sort;
}

/// <summary>Sorts the cards that bring heroes onto the field or move them.</summary>
public sealed class FanletHandSorter_Move : FanletHandSorter;
