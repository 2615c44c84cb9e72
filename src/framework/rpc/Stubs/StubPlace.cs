namespace KXFrameWork.Rpc;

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
