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
