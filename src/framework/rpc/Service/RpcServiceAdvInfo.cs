namespace KXFrameWork.DTO;

/// <summary>What runs. Services can have it injected.</summary>
public sealed class RpcServiceAdvInfo
{
    public required ServiceMethod CurrentMethod { get; init; }
}
