/*
 * Names colours and turns each name into its ARGB value. The number of a name is its index in a
 * table, which is built once when KXColorUtils is first used: fixed values for the desktop colours
 * at both ends, and in between the platform's values for the web colours, looked up by name. The
 * order of the names and the order of the table therefore have to change together.
 */
using System.Drawing;

namespace MLib;

/// <summary>Colours by name, numbered as in <see cref="KXColorUtils"/>.</summary>
public enum KXColor
{
    // Of a classic desktop.
    ActiveBorder = 1, ActiveCaption, ActiveCaptionText, AppWorkspace, Control, ControlDark, ControlDarkDark,
    ControlLight, ControlLightLight, ControlText, Desktop, GrayText, Highlight, HighlightText, HotTrack,
    InactiveBorder, InactiveCaption, InactiveCaptionText, Info, InfoText, Menu, MenuText, ScrollBar, Window,
    /// <summary>
    /// Transparent is 27 and ends the first block, which fills the first 27 places of the table
    /// after the unused place 0.
    /// </summary>
    WindowFrame, WindowText, Transparent,

    // Of the web.
    AliceBlue, AntiqueWhite, Aqua, Aquamarine, Azure, Beige, Bisque, Black, BlanchedAlmond, Blue, BlueViolet, Brown,
    BurlyWood, CadetBlue, Chartreuse, Chocolate, Coral, CornflowerBlue, Cornsilk, Crimson, Cyan, DarkBlue, DarkCyan,
    DarkGoldenrod, DarkGray, DarkGreen, DarkKhaki, DarkMagenta, DarkOliveGreen, DarkOrange, DarkOrchid, DarkRed,
    DarkSalmon, DarkSeaGreen, DarkSlateBlue, DarkSlateGray, DarkTurquoise, DarkViolet, DeepPink, DeepSkyBlue,
    DimGray, DodgerBlue, Firebrick, FloralWhite, ForestGreen, Fuchsia, Gainsboro, GhostWhite, Gold, Goldenrod, Gray,
    Green, GreenYellow, Honeydew, HotPink, IndianRed, Indigo, Ivory, Khaki, Lavender, LavenderBlush, LawnGreen,
    LemonChiffon, LightBlue, LightCoral, LightCyan, LightGoldenrodYellow, LightGray, LightGreen, LightPink,
    LightSalmon, LightSeaGreen, LightSkyBlue, LightSlateGray, LightSteelBlue, LightYellow, Lime, LimeGreen, Linen,
    Magenta, Maroon, MediumAquamarine, MediumBlue, MediumOrchid, MediumPurple, MediumSeaGreen, MediumSlateBlue,
    MediumSpringGreen, MediumTurquoise, MediumVioletRed, MidnightBlue, MintCream, MistyRose, Moccasin, NavajoWhite,
    Navy, OldLace, Olive, OliveDrab, Orange, OrangeRed, Orchid, PaleGoldenrod, PaleGreen, PaleTurquoise,
    PaleVioletRed, PapayaWhip, PeachPuff, Peru, Pink, Plum, PowderBlue, Purple, Red, RosyBrown, RoyalBlue,
    SaddleBrown, Salmon, SandyBrown, SeaGreen, SeaShell, Sienna, Silver, SkyBlue, SlateBlue, SlateGray, Snow,
    SpringGreen, SteelBlue, Tan, Teal, Thistle, Tomato, Turquoise, Violet, Wheat, White, WhiteSmoke, Yellow,
    /// <summary>
    /// YellowGreen is 167, the end of the 140 web colours that begin with AliceBlue at 28. The
    /// table finds this block by those two names, so a new web colour has to stand between them,
    /// under a name that the platform knows: for others Color.FromName gives the value 0.
    /// </summary>
    YellowGreen,

    // Of a classic desktop again.
    ButtonFace, ButtonHighlight, ButtonShadow, GradientActiveCaption, GradientInactiveCaption, MenuBar,
    /// <summary>
    /// MenuHighlight is 174 and takes the last entry of the table. A name added after it needs an
    /// entry there too, or ToArgb throws IndexOutOfRangeException.
    /// </summary>
    MenuHighlight,
}

public static class KXColorUtils
{
    /// <summary>
    /// The leading 0 stands for the number without a name, since the enum starts at 1. GetValues
    /// sorts by number, so the web colours land at their own indexes: AliceBlue is the first of
    /// them, after 28 fixed entries, and gets index 28.
    /// </summary>
    private static readonly uint[] ArgbValues =
    [
        0,
        0xFFD4D0C8, 0xFF0054E3, 0xFFFFFFFF, 0xFF808080, 0xFFECE9D8, 0xFFACA899, 0xFF716F64, 0xFFF1EFE2, 0xFFFFFFFF,
        0xFF000000, 0xFF004E98, 0xFFACA899, 0xFF316AC5, 0xFFFFFFFF, 0xFF000080, 0xFFD4D0C8, 0xFF7A96DF, 0xFFD8E4F8,
        0xFFFFFFE1, 0xFF000000, 0xFFFFFFFF, 0xFF000000, 0xFFD4D0C8, 0xFFFFFFFF, 0xFF000000, 0xFF000000, 0x00FFFFFF,
        .. Enum.GetValues<KXColor>().Where(static one => one is >= KXColor.AliceBlue and <= KXColor.YellowGreen).Select(WebColor),
        0xFFECE9D8, 0xFFFFFFFF, 0xFFACA899, 0xFF3D95FF, 0xFF9DB9EB, 0xFFECE9D8, 0xFF316AC5,
    ];

    /// <summary>Opacity, red, green and blue, a byte each.</summary>
    public static int ToArgb(this KXColor kc) => (int)ArgbValues[(int)kc];

    /// <summary>One of them has always been a little more yellow here than on the web.</summary>
    private static uint WebColor(KXColor color) =>
        color == KXColor.DarkSeaGreen ? 0xFF8FBC8B : (uint)Color.FromName(color.ToString()).ToArgb();
}
