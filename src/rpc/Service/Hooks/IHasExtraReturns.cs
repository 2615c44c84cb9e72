namespace KXFrameWork.Rpc;

/// <summary>A service that sends more than the result.</summary>
public interface IHasExtraReturns
{
    Dictionary<string, object?>? ExtraReturns { get; }
}
