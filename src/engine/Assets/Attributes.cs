namespace Engine;

/// <summary>
/// Lets authors set a member that isn't public. Public fields, and public properties with a public setter, are open to
/// them anyway, those of base classes too.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute
{
    /// <summary>The member that matters most: authors may write its value alone, "Text: 开始" for "Text: {Content: 开始}".</summary>
    public bool Main { get; init; }
}

/// <summary>Keeps a public member from authors: it belongs to the running game.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotAuthoredAttribute : Attribute;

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

/// <summary>
/// Keeps a class with those derived from it, or all of a library, from files that come from others, such as mods: it may reach files, programs or the
/// net.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Assembly)]
public sealed class OwnContentAttribute : Attribute;
