namespace Tools.UI.Card;

/// <summary>What a card consists of.</summary>
public interface IFanletComponents
{
    FanletParameters CardConfigsParameters { get; }

    /// <summary>Sees the cards.</summary>
    Camera? MainCamera { get; }

    /// <summary>The one that it lies in.</summary>
    IFanletHand? Hand { get; set; }

    /// <summary>All that is drawn of it.</summary>
    ReadOnlySpan<Drawable> Renderers { get; }

    /// <summary>The card's own size, whatever lies on it.</summary>
    SpriteRenderer MyRenderer { get; }

    /// <summary>Without it nobody can press the card.</summary>
    Collider? Collider { get; }

    IMouseInput Input { get; }
    SceneObject Owner { get; }
    Transform Transform { get; }

    /// <summary>Draws it over the other cards, or at its place among them.</summary>
    void BringForward(bool forward);
}
