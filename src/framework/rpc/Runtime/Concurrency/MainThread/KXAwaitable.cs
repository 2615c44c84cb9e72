namespace KXFrameWork.Interface.IOC;

/// <summary>Lets anybody await what somebody else knows how to wait for, without its types.</summary>
public readonly struct KXAwaitable(Func<KXAwaiter> getAwaiterDel)
{
    public readonly Func<KXAwaiter> GetAwaiterDel = getAwaiterDel;

    public KXAwaiter GetAwaiter() => GetAwaiterDel();
}
