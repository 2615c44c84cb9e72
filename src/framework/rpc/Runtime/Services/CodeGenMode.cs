namespace KXFrameWork.Common;

/// <summary>What is generated for those who call a service.</summary>
[Flags]
public enum CodeGenMode
{
    None = 0,
    /// <summary>A method for each call.</summary>
    NormalCall = 1,
    /// <summary>Packers for calls without a result.</summary>
    VoidPack = 2,
    /// <summary>Packers for calls with a result.</summary>
    ReturnablePack = 4,
    /// <summary>The calls have an RPC client of their own.</summary>
    Member = 8,
    /// <summary>The calls are offered as an IServiceWrapper.</summary>
    Interface = 16,
    All = NormalCall | VoidPack | ReturnablePack | Member | Interface,
}
