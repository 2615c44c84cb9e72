using System.Globalization;
using System.Reflection;

namespace MLib;

public static partial class ReflectionHelpers
{
    /// <summary>What every program has loaded: the platform, and the packages that this project uses.</summary>
    private static readonly string[] sharedModules =
    [
        "System", "Microsoft.", "mscorlib", "netstandard", "WindowsBase", "NLog", "Newtonsoft.Json", "YamlDotNet",
        "ICSharpCode.SharpZipLib",
    ];

    /// <summary>Tells when types of a module can't be loaded.</summary>
    public static bool ShowSafeGetTypeWarn { get; set; } = KXRuntimeOptions.Has("Log_Warn_SafeGetTypes", false);

    public static bool SureSharedLowLib(string moduleName) => sharedModules.Any(one => moduleName.StartsWithG(one));

    /// <summary>All types of a module that can be loaded.</summary>
    public static Type[] SafeGetTypes(this Assembly module)
    {
        try
        {
            return module.GetTypes();
        }
        catch (ReflectionTypeLoadException e)
        {
            if (ShowSafeGetTypeWarn)
                DefaultLogger.One.Error("{0}.GetTypes异常 {1}", module.GetName().Name, e);
            return [.. e.Types.OfType<Type>()];
        }
        catch (Exception e)
        {
            throw new Exception($"GetTypes({module.GetName().Name})异常 {e.Message}", e);
        }
    }

    /// <summary>The module of each type.</summary>
    public static Assembly[] ToAsmArray(this IEnumerable<Type>? types) => [.. (types ?? []).Select(GetAssembly)];

    public static Assembly GetAssembly(this Type type) => type.Assembly;

    /// <summary>The name, a blank and the file with forward slashes.</summary>
    public static string GetNameAndLoc(this Assembly module) =>
        $"{module.GetName().Name} {module.Location.Replace('\\', '/')}";

    public static string GetAsmNameAndLoc(this Type type) => type.Assembly.GetNameAndLoc();

    /// <summary>What the build wrote under "CompileTimestamp"; fails without.</summary>
    public static string? GetCompileTime(this Assembly module) =>
        module.GetCustomAttributes<AssemblyMetadataAttribute>().First(one => one.Key == "CompileTimestamp").Value;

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
