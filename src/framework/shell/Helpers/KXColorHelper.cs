namespace KXFrameWork.Common;

public static class KXColorHelper
{
    private static readonly Color orange = fromRGBA(255, 164, 0, 255);

    /// <summary>A name, or RRGGBBAA. White and a line in the engine's console for a text that is too short.</summary>
    public static Color fromString(string text)
    {
        text = text.ToLowerInvariant();
        switch (text)
        {
            case "red": return Color.Red;
            case "blue": return Color.Blue;
            case "green": return Color.Green;
            case "yellow": return Color.Yellow;
            case "black": return Color.Black;
            case "white": return Color.White;
            case "magenta": return Color.Magenta;
            case "grey" or "gray": return Color.Gray;
            case "cyan": return Color.Cyan;
            case "orange": return orange;
        }
        if (text.Length < 8)
        {
            EngineConsole.Error("error color string:" + text);
            return Color.White;
        }
        return fromRGBA(Channel(0), Channel(2), Channel(4), Channel(6));

        float Channel(int at) => 16 * Digit(text[at]) + Digit(text[at + 1]);
    }

    /// <summary>Channels from 0 to 255.</summary>
    public static Color fromRGBA(float r, float g, float b, float a) => new(r / 255, g / 255, b / 255, a / 255);

    /// <summary>Once around the colours: red at 0 and at 1.</summary>
    public static Color Rainbow(float progress)
    {
        var hue = Math.Clamp(progress, 0, 1) * 6;
        var part = (int)hue;
        var f = hue - part;
        return (part % 6) switch
        {
            0 => new(1, f, 0),
            1 => new(1 - f, 1, 0),
            2 => new(0, 1, f),
            3 => new(0, 1 - f, 1),
            4 => new(f, 0, 1),
            _ => new(1, 0, 1 - f),
        };
    }

    private static int Digit(char c) => char.ToUpperInvariant(c) is var upper && upper < 'A' ? upper - '0' : upper - 55;
}
