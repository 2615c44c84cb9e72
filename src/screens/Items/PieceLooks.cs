namespace QinglanValley;

/// <summary>What pieces of equipment and orbs have in common on the screen.</summary>
internal static class PieceLooks
{
    /// <summary>The picture of something whose row is gone.</summary>
    private const string Broken = "broken";

    public static string Stars(int count) => new('★', Math.Max(0, count));

    /// <summary>Writes on the plate that holds a text. Without a text the plate is gone.</summary>
    public static void Plate(Label label, string text)
    {
        label.Text = text;
        label.Transform.Parent!.Owner.Active = text.Length > 0;
    }

    /// <param name="picture">Its name among the items.</param>
    /// <param name="star">Chooses the frame.</param>
    public static void Show(Image image, Image frame, bool isEmpty, string? picture, int? star)
    {
        image.Owner.Active = !isEmpty;
        image.Sprite = isEmpty ? null : World.Current.Assets.Get<Sprite>($"Assets/BuildSource/Icons_Items/{picture ?? Broken}.png");
        frame.Owner.Active = star is not null;
        frame.Sprite = star is { } stars ? Rarity.FrameOf(stars) : null;
    }
}
