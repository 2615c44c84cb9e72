namespace Engine;

/// <summary>
/// Tags name pure colours, made for no ground in particular. A dark text lies on paper, a light one on ink, and each has shades that
/// can be read there.
/// </summary>
internal static class TagColors
{
    private static readonly Color rise = Color.Parse("#2F8F4E"), fall = Color.Parse("#C43A2A"), value = Color.Parse("#8A5F1C"), dust = Color.Parse("#8D6F47");

    // As they are packed for drawing, so that a name and its hex value are the same.
    private static readonly Dictionary<uint, Color> onPaper = new()
    {
        [Color.Parse("#33FF33").Packed] = rise, [Color.Green.Packed] = rise, [Color.Parse("#008000").Packed] = rise,
        [Color.Red.Packed] = fall,
        [Color.Parse("#FFFF00").Packed] = value, [Color.Parse("#E08F34").Packed] = value,
        [Color.Gray.Packed] = dust, [Color.Parse("#878787").Packed] = dust,
    };

    private static readonly Dictionary<uint, Color> onInk = new()
    {
        [Color.Red.Packed] = Color.Parse("#FF6A55"),
        [Color.Parse("#FFFF00").Packed] = Color.Parse("#F7C64B"),
    };

    /// <param name="tagged">What the tag says.</param>
    /// <param name="own">What the text has without it.</param>
    public static Color Of(Color tagged, Color own) =>
        own.r * 0.3f + own.g * 0.59f + own.b * 0.11f > 0.5f ? onInk.GetValueOrDefault(tagged.Packed, tagged) :
        tagged == Color.White ? own.WithAlpha(1) : onPaper.GetValueOrDefault(tagged.Packed, tagged);
}
