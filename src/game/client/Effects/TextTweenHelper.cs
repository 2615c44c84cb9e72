namespace QinglanValley;

public static class TextTweenHelper
{
    /// <summary>Writes a text letter by letter; its marks count as none.</summary>
    public static Tween TweenText(Label target, string? text, float seconds) => target.TypeTo(text ?? "", seconds).With(Ease.Linear);
}
