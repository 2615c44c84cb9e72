namespace Engine;

/// <summary>
/// Tags name colours that shine on a dark ground. Where the text itself is dark it lies on paper, and these take their place.
/// </summary>
internal static class PaperColors
{
    private static readonly Color rise = Color.Parse("#2F8F4E"), fall = Color.Parse("#C43A2A"), value = Color.Parse("#8A5F1C"), dust = Color.Parse("#8D6F47");

    // As they are packed for drawing, so that a name and its hex value are the same.
    private static readonly Dictionary<uint, Color> all = new()
    {
        [Color.Parse("#33FF33").Packed] = rise, [Color.Green.Packed] = rise, [Color.Parse("#008000").Packed] = rise,
        [Color.Red.Packed] = fall,
        [Color.Parse("#FFFF00").Packed] = value, [Color.Parse("#E08F34").Packed] = value,
        [Color.Gray.Packed] = dust, [Color.Parse("#878787").Packed] = dust,
    };

    /// <param name="tagged">What the tag says.</param>
    /// <param name="own">What the text has without it.</param>
    public static Color Of(Color tagged, Color own) =>
        own.r * 0.3f + own.g * 0.59f + own.b * 0.11f > 0.5f ? tagged :
        tagged == Color.White ? own.WithAlpha(1) : all.GetValueOrDefault(tagged.Packed, tagged);
}
