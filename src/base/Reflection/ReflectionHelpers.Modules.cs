using System.Globalization;
using System.Reflection;

namespace MLib;

public static partial class ReflectionHelpers
{
    /// <summary>The UTC time behind "+build" in a module's version, if the build put one there.</summary>
    public static DateTime? GetBuildDateMW(this Assembly module)
    {
        const string mark = "+build";
        var version = module.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion;
        var at = version?.IndexOf(mark, StringComparison.Ordinal) ?? -1;
        const DateTimeStyles utc = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;
        return at > 0 && DateTime.TryParseExact(
            version.AsSpan(at + mark.Length), "yyyyMMddHHmmss", CultureInfo.InvariantCulture, utc, out var built)
            ? built
            : null;
    }
}
