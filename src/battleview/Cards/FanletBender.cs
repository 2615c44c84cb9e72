/*
 * Gives each card that isn't selected a new angle and place whenever the hand on the same object
 * reports a change.
 */
namespace Tools.UI.Card;

/// <summary>Lays the cards of its hand out like a fan.</summary>
public sealed class FanletBender : Component
{
    public FanletParameters parameters = null!;
    public FanletHandComponent CardTemplate = null!;

    /// <summary>The middle of the fan.</summary>
    public Transform pivot = null!;

    public float CardWidth => CardTemplate.MyRenderer.Bounds.Size.x;

    public void Bend(FanletHandComponent[] cards)
    {
        var (count, width) = (cards.Length, CardWidth);
        var step = width + parameters.Spacing;
        // More than one card is needed to divide by the gaps. With a step of 1.5, room for 9 and
        // 10 cards, the step becomes 9 / 9 = 1.
        if (parameters.MostRoom > 0 && count > 1)
            step = MathF.Min(step, parameters.MostRoom / (count - 1));
        var place = pivot.Position;
        for (var i = 0; i < count; i++)
        {
            // The loop index still counts it, so its gap stays open.
            if (cards[i].IsSelecting)
                continue;
            // With 5 cards and a BentAngle of 20 the angles are 8, 4, 0, -4 and -8.
            var angle = parameters.BentAngle * (0.4f - i / (float)count);
            cards[i].Rotation.Execute(new(0, 0, angle), parameters.RotationSpeed);
            cards[i].Movement.Execute(
                new(place.x + step * (i - (count - 1) / 2f), place.y - MathF.Abs(angle) * parameters.Height, 0),
                parameters.MovementSpeed);
        }
    }

    protected override void OnWake()
    {
        if (Get<FanletHand>() is { } hand)
            hand.OnPileChanged += Bend;
    }
}
