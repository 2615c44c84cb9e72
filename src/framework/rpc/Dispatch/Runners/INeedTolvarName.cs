namespace KXFrameWork.Rpc;

/// <summary>A service that wants to know in which context it runs.</summary>
public interface INeedTolvarName
{
    string? TolvarName { get; set; }
}
