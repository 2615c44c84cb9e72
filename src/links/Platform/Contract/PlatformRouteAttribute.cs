namespace KXFrameWork.Basalt.Support;

/// <summary>Where a request goes. What stands in braces is the request's member of that name.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class PlatformRouteAttribute(string route) : Attribute
{
    public string Route => route;

    /// <summary>The request has no body; otherwise it is posted.</summary>
    public bool IsGet { get; set; }

    /// <summary>Only with a token.</summary>
    public bool SignedIn { get; set; }
}
