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
