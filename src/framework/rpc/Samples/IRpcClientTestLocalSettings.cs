namespace KXFrameWork.Interface.IOC;

/// <summary>The server that developers try remote calls with.</summary>
public interface IRpcClientTestLocalSettings
{
    string? ServerURL { get; }
}
