namespace Merrow.Test;

public interface ITCPClientFactory
{
    /// <summary>One that isn't connected yet.</summary>
    ITCPClient Create(string host, int port);
}
