using System.Globalization;

namespace Base.Tests;

internal static class Culture
{
    /// <summary>Runs a test as on a device that is set to this language.</summary>
    public static void Run(string culture, Action test)
    {
        var before = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = new(culture);
        try { test(); }
        finally { CultureInfo.CurrentCulture = before; }
    }
}
