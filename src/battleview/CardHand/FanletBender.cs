namespace Tools.UI.Card;

/// <summary>Lays the cards of its hand out like a fan.</summary>
public sealed class FanletBender : Component
{
    public FanletParameters parameters = null!;
    public FanletHandComponent CardTemplate = null!;

    /// <summary>The middle of the fan.</summary>
    public Transform pivot = null!;

    public float CardWidth => CardTemplate.MyRenderer.Bounds.Size.x;

    /// <summary>From the middle of one card to that of the next.</summary>
    private float Step(int cards)
    {
        var step = CardWidth + parameters.Spacing;
        return parameters.MostRoom > 0 && cards > 1 ? MathF.Min(step, parameters.MostRoom / (cards - 1)) : step;
    }

    public void Bend(FanletHandComponent[] cards)
    {
        ArgumentNullException.ThrowIfNull(cards);
        var (count, step, place) = (cards.Length, Step(cards.Length), pivot.Position);
        var edge = Scenes.First<FanletCamera>() is { } lens ? pivot.CloserEdge(lens.uiCamera, World.Screen.Width, World.Screen.Height) : 1;
        for (var i = 0; i < count; i++)
        {
            if (cards[i].IsLifted)
                continue;
            var angle = parameters.BentAngle * (0.4f - i / (float)count) * edge;
            // At the upper edge they hang upside down.
            cards[i].Rotation.Execute(new(0, 0, edge > 0 ? angle : angle - 180), parameters.RotationSpeed);
            cards[i].Movement.Execute(
                new(place.x + step * (i - (count - 1) / 2f), place.y - MathF.Abs(angle) * parameters.Height * edge, 0),
                parameters.MovementSpeed);
        }
    }

    protected override void OnWake() => Get<FanletHand>()?.OnPileChanged += Bend;
}
