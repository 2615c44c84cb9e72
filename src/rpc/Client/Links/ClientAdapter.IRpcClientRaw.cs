namespace KXFrameWork.Rpc.Impl;

public static partial class ClientAdapter
{
    /// <summary>A link may have this as well, to take calls as they are. Results and errors have no values beside them.</summary>
    public interface IRpcClientRaw
    {
        void Call<T>(CallInfoComplex ci, Action<T> callbackB, Action<ErrorCode, string?> errorCallback);
    }
}
