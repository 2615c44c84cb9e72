namespace KXFrameWork.Interface.IOC;

/// <summary>The service that developers call a running game with.</summary>
public interface IWebHostArgs
{
    /// <summary>0 for none.</summary>
    Func<int>? WebHostDefaultServerPort { get; }

    /// <inheritdoc cref="WebHostDefaultServerPort"/>
    uint KXWebHostRPCDemoPort { get; }

    /// <summary>Runs after somebody uploaded scripts.</summary>
    Action? LuaUpdated { get; }
}
