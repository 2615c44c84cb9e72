using System.Globalization;

namespace MLib;

public static partial class OtherExts
{
    /// <summary>Number and names of a culture, for logs.</summary>
    public static string ToStrG(this CultureInfo? ci) =>
        ci is null ? "NIL" : $"#{ci.LCID}|{ci.IetfLanguageTag}|{ci.EnglishName}|{ci.Name}|{ci.NativeName}|{ci.DisplayName}";
}
