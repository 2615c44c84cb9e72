using System.Reflection;

namespace KXFrameWork.Rpc;

/// <summary>
/// Writes source for those who call services: a method for each of theirs. What is written for a class is up to its
/// <see cref="KXServiceAttribute"/>. For tools.
/// </summary>
public static class ServiceStubGen
{
    internal static readonly IKXLogger Logger = KXLogManager.GetLogger("SSCGen");
    internal static readonly TolvarContext Context = new("codegen", link: false, cleanPluginMode: true, readyToServe: true);

    /// <summary>For a library that has a <see cref="NeedGenServiceSubAttribute"/>.</summary>
    /// <inheritdoc cref="Do"/>
    public static (int Unchanged, int Written, int Stale) DoIfNeeded(string folder, bool clearExtra, Assembly asm, string? head = null)
    {
        if (asm.GetCustomAttribute<NeedGenServiceSubAttribute>() is not { } mark)
            Logger.Warn("DLL中没有NeedGenServiceSubAttribute: [{0}]", asm);
        else if (!mark.InitType.IsAssignableTo(typeof(IHasGenServiceStubList)))
            Logger.Warn("[{0}]没有从IHasAssemblyToBeScannedToGenServiceStub派生", mark.InitType);
        else
        {
            var list = (IHasGenServiceStubList)Activator.CreateInstance(mark.InitType)!;
            Assembly[] asms = [.. list.Asms.Distinct()];
            if (asms.Length > 0)
                return Do(folder, clearExtra, list.NeedSkip, head, asms);
            Logger.Warn("[{0}]定义的Asm是空", mark.InitType);
        }
        return default;
    }

    /// <param name="clearExtra">Deletes all other source files below the folder.</param>
    /// <param name="head">The first line of each file, as a comment.</param>
    /// <returns>Numbers of files; those that were deleted because nothing is left in them count as written.</returns>
    public static (int Unchanged, int Written, int Stale) Do(
        string folder, bool clearExtra, Predicate<MethodInfo>? needSkip, string? head, params Assembly[] asms)
    {
        var files = new StubFiles(folder, needSkip, head);
        foreach (var type in asms.SelectMany(ReflectionHelpers.SafeGetTypes))
            files.Write(type);
        var stale = clearExtra ? files.DeleteOthers() : 0;
        Mini.EatException(() => Context.RegisterStringsIfNotDisabledByAppConfig("Stub代码生成").Wait());
        return (files.Unchanged, files.Written, stale);
    }
}

/// <summary>Names the <see cref="IHasGenServiceStubList"/> of a library for whose services calls are generated.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class NeedGenServiceSubAttribute(Type initType) : Attribute
{
    public Type InitType => initType;
}

/// <summary>What calls are generated for.</summary>
public interface IHasGenServiceStubList
{
    IEnumerable<Assembly> Asms { get; }

    /// <summary>Whether a method is left out.</summary>
    bool NeedSkip(MethodInfo method);
}

/// <summary>Where the source for a service goes.</summary>
/// <param name="Path">Below the output folder, without an ending.</param>
internal readonly record struct StubPlace(string Path, string ClassName, string Namespace)
{
    /// <param name="format">folder/namespace.class, each part optional.</param>
    /// <param name="ext">For extension methods, which lie beside the service.</param>
    public static StubPlace Parse(string? category, string? format, Type type, bool ext)
    {
        format ??= "";
        var slash = format.LastIndexOf('/');
        var name = format[(slash + 1)..];
        var dot = name.LastIndexOf('.');
        var className = name[(dot + 1)..].NullIfInvisiable() ?? type.Name;
        return new(
            (slash < 0 ? category : format[..slash]) + "/" + className,
            className,
            (dot < 0 ? null : name[..dot].NullIfInvisiable()) ?? type.Namespace + (ext ? "" : ".ServiceWrapper"));
    }
}
