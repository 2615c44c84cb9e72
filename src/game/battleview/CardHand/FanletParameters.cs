namespace Tools.UI.Card;

/// <summary>How a hand of cards is laid out and moves.</summary>
public sealed class FanletParameters : Asset
{
    public float DisabledAlpha { get; set; } = 0.5f;

    /// <summary>How high a chosen card is lifted.</summary>
    public float HoverHeight { get; set; } = 1;

    /// <summary>A chosen card stays tilted.</summary>
    public bool HoverRotation { get; set; }

    public float HoverScale { get; set; } = 1.3f;
    public float HoverSpeed { get; set; } = 15;

    /// <summary>How much lower a card lies for each degree of its tilt.</summary>
    public float Height { get; set; } = 0.12f;

    /// <summary>Between two cards; below 0 they overlap.</summary>
    public float Spacing { get; set; } = -2;

    /// <summary>From the first card to the one after the last.</summary>
    public float BentAngle { get; set; } = 20;

    /// <summary>Degrees a second. The other speeds are the share of the way that is left which a card covers in a second.</summary>
    public float RotationSpeed { get; set; } = 20;

    public float MovementSpeed { get; set; } = 4;
    public float ScaleSpeed { get; set; } = 7;
    public float StartSizeWhenDraw { get; set; } = 0.05f;
    public float DiscardedSize { get; set; } = 0.5f;

    /// <summary>Above 0, cards move together when they would need more room than this from the first to the last.</summary>
    public float MostRoom { get; set; }
}
