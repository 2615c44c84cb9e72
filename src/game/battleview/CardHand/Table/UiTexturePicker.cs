/*
 * Picks one sprite at random on waking; with an empty list or no renderer nothing changes.
 */
namespace Tools.UI.Card;

/// <summary>Shows any of its pictures.</summary>
public sealed class UiTexturePicker : Component
{
    public List<Sprite> Sprites { get; set; } = [];

    protected override void OnWake()
    {
        if (Sprites.Count > 0 && Get<SpriteRenderer>() is { } picture)
            picture.Sprite = Sprites[Random.Shared.Next(Sprites.Count)];
    }
}
