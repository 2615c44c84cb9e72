namespace KXFrameWork.Common;

/// <summary>Can be replaced while the program runs.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class KXHotReloadable : Attribute
{
    public string? Name { get; set; }
}
