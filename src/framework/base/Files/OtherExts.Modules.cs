using System.Globalization;
using System.Resources;
using MLib.Files;

namespace MLib;

public static partial class OtherExts
{
    /// <summary>When the module was written that a type comes from.</summary>
    public static DateTime GetBuildTime(this Type t) => t.Assembly.Location.LastWriteTime();

    public static BuildInfo CurrentAssemblyInfo(this Type t)
    {
        var built = t.GetBuildTime();
        return new()
        {
            assemblyName = t.Assembly.Location.ShortName(),
            info = $"当前编译编译于：{built.ToLife()}前。\r\n具体时间：{built.ToString(CultureInfo.CurrentCulture)}",
        };
    }

    // Resources are stored in the module that a type comes from.

    /// <summary>Null when there is none of that name.</summary>
    public static Stream? OpenEmbededResource<T>(string resourceName) => typeof(T).Assembly.GetManifestResourceStream(resourceName);

    public static StreamReader OpenEmbededResourceAsSR<T>(string resourceName) => new(Resource(typeof(T), resourceName));

    public static string LoadEmbededResource<T>(string resourceName)
    {
        using var reader = OpenEmbededResourceAsSR<T>(resourceName);
        return reader.ReadToEnd();
    }

    public static string SaveEmbededResource(this Type t, string resourceName, string dstFile)
    {
        using var resource = Resource(t, resourceName);
        dstFile.ReplaceBy(file => resource.DumpTo(file));
        return dstFile;
    }

    private static Stream Resource(Type type, string name) =>
        type.Assembly.GetManifestResourceStream(name) ?? throw new MissingManifestResourceException(name);
}
