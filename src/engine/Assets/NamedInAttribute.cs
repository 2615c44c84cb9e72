namespace Engine;

/// <summary>
/// This text names something that authors write elsewhere. The content build refuses a name that isn't there; an empty one names nothing.
/// </summary>
/// <param name="files">
/// The keys of the files, with "*" for any letters, a library whose code has the names, or a kind of names.yaml. Where a content folder
/// has none of them, every name passes.
/// </param>
/// <param name="member">Whose values are the names, wherever they stand in these files. Without it, the files themselves are meant.</param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NamedInAttribute(string files, string? member = null) : Attribute
{
    public string Files => files;
    public string? Member => member;
}
