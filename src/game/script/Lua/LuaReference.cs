namespace K7.GameMap;

/// <summary>Something of a script that the game holds on to.</summary>
public class LuaReference : IDisposable
{
    private int place;

    internal LuaReference(LuaHost host, int place) => (Host, this.place) = (host, place);

    // Scripts run on one thread, so the host lets go of it there.
    ~LuaReference() => Release();

    internal int Place => place;

    internal LuaHost Host { get; }

    public void Dispose()
    {
        Release();
        GC.SuppressFinalize(this);
    }

    private void Release()
    {
        if (Interlocked.Exchange(ref place, 0) is > 0 and var held)
            Host.LetGo(held);
    }
}
