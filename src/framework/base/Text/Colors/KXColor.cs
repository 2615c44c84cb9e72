/*
 * Numbers the colours by their position alone: only the first has a written value, and each other
 * one is the one before plus 1. A name put in or moved therefore shifts all that follow it, and
 * with them the match to KXColorUtils and any number already stored. The groups run from 1 to 27,
 * 28 to 167 and 168 to 174.
 */
namespace MLib;

/// <summary>Colours by name, numbered as in <see cref="KXColorUtils"/>.</summary>
public enum KXColor
{
    // Of a classic desktop.
    ActiveBorder = 1, ActiveCaption, ActiveCaptionText, AppWorkspace, Control, ControlDark, ControlDarkDark,
    /// <summary>
    /// Starts at 8. No name has the value 0, so a field that was never set is none of these
    /// colours.
    /// </summary>
    ControlLight, ControlLightLight, ControlText, Desktop, GrayText, Highlight, HighlightText, HotTrack,
    InactiveBorder, InactiveCaption, InactiveCaptionText, Info, InfoText, Menu, MenuText, ScrollBar, Window,
    WindowFrame, WindowText, Transparent,

    // Of the web.
    AliceBlue, AntiqueWhite, Aqua, Aquamarine, Azure, Beige, Bisque, Black, BlanchedAlmond, Blue, BlueViolet, Brown,
    /// <summary>
    /// Cyan is 48 and Aqua is 30: two names with different numbers, so they don't compare as equal.
    /// </summary>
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
    /// The last of the web group, 167; ButtonFace goes on with 168.
    /// </summary>
    YellowGreen,

    // Of a classic desktop again.
    ButtonFace, ButtonHighlight, ButtonShadow, GradientActiveCaption, GradientInactiveCaption, MenuBar,
    MenuHighlight,
}
