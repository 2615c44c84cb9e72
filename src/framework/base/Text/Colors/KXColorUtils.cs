using System.Drawing;

namespace MLib;

public static class KXColorUtils
{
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
