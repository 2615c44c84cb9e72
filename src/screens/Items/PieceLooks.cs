namespace QinglanValley;

/// <summary>What pieces of equipment and orbs have in common on the screen.</summary>
internal static class PieceLooks
{
    public static string Stars(int count) => new('★', Math.Max(0, count));

    /// <summary>Writes on the plate that holds a text. Without a text the plate is gone.</summary>
    public static void Plate(Label label, string text)
    {
        label.Text = text;
        label.Transform.Parent!.Owner.Active = text.Length > 0;
    }

    /// <param name="picture">Its name among the items; none for an empty place.</param>
    /// <param name="star">Chooses the frame.</param>
    public static void Show(Image image, Image frame, string? picture, int? star)
    {
        image.Owner.Active = picture is not null;
        image.Sprite = picture is null ? null : UIManager.LoadAsset<Sprite>($"Assets/BuildSource/Icons_Items/{picture}.png");
        frame.Owner.Active = star is not null;
        frame.Sprite = star is null ? null : UIManager.LoadAsset<Sprite>($"Assets/BuildSource/UIResource/Common/ItemIcon/frame_{star}.png");
    }
}
