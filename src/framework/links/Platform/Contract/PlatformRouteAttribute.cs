namespace KXFrameWork.Basalt.Support;

/// <summary>Where a request goes. What stands in braces is the request's member of that name.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class PlatformRouteAttribute(string route) : Attribute
{
    public string Route => route;

    /// <summary>The only ones that are taken there, such as "POST, DELETE"; without it any is.</summary>
    public string? Verbs { get; set; }

    /// <summary>Only with a token.</summary>
    public bool SignedIn { get; set; }
}
