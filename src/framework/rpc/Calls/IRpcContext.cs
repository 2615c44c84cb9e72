namespace KXFrameWork.Rpc;

/// <summary>What one side of a connection knows of it: the client of its server, or a server's session of one client.</summary>
public interface IRpcContext
{
    /// <summary>For lines of logs.</summary>
    string? UserNameDbgOnly { get; set; }

    /// <summary>The application's own.</summary>
    object? AppState { get; set; }

    /// <summary>Travel with every call that goes out, beside its arguments.</summary>
    IEnumerable<object>? ExtraMembers { get; }

    /// <summary>How the connection is called in logs.</summary>
    string? Carrier { get; }
}
